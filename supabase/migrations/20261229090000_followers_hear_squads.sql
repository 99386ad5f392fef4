-- Followers hear at once of players who are entered or renamed during the match: their goals would be nobody's until then.
create function private.tell_of_players() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.tell_followers(match_id, user_id) from (select distinct match_id, user_id from changed) as matches;
  return null;
end
$$;
revoke execute on function private.tell_of_players() from public;

create trigger tell_of_new after insert on public.players referencing new table as changed
  for each statement execute function private.tell_of_players();
create trigger tell_of_edited after update on public.players referencing new table as changed
  for each statement execute function private.tell_of_players();
create trigger tell_of_deleted after delete on public.players referencing old table as changed
  for each statement execute function private.tell_of_players();
