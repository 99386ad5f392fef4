-- A match that is deleted, or moved to another project, is gone for those who follow its project, though their share goes
-- on: they are told as if a share had ended.

create function private.note_match_left_project() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  -- Once for each account, which may have been invited by two addresses; in one order, so that two of these never wait
  -- for each other.
  insert into public.ended_access
    select distinct on (users.id) users.id, clock_timestamp() from public.match_shares
    join auth.users on users.id = viewer_id
    where project_id = old.project_id and owner_id = old.user_id
    order by users.id
    on conflict (id) do update set ended_at = excluded.ended_at;
  return null;
end
$$;
revoke execute on function private.note_match_left_project() from public;
create trigger note_deleted_in_project after delete on public.matches
  for each row execute function private.note_match_left_project();
create trigger note_moved_out_of_project after update of project_id on public.matches
  for each row when (old.project_id is distinct from new.project_id)
  execute function private.note_match_left_project();
