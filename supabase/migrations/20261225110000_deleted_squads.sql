-- Deleted playlists and players of the library reach the other computers, too.
--
-- A project or a team that was deleted leaves one note, as a match does: other computers keep their copy, and send it
-- again once somebody works in it.
create function private.note_deleted_squad() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.note_deleted(tg_table_name, array(
    select id from gone
    where user_id = auth.uid() and (
      exists (select from public.teams where teams.id = gone.team_id and teams.user_id = gone.user_id)
      or not exists (
        select from public.deleted_rows
        where deleted_rows.user_id = gone.user_id and table_name = 'teams' and row_id = gone.team_id
      )
    )
  ));
  return null;
end
$$;

do $$
declare
  name text;
begin
  foreach name in array array['projects', 'teams', 'team_players', 'user_playlists']
  loop
    execute format('create trigger take_turns_deleting before delete on public.%I
      for each statement execute function private.take_turns()', name);
  end loop;
  foreach name in array array['projects', 'teams']
  loop
    execute format('create trigger note_deleted before delete on public.%I
      for each row execute function private.note_deleted_match()', name);
  end loop;
  foreach name in array array['team_players', 'user_playlists']
  loop
    execute format('create trigger forget_deleted after insert on public.%I referencing new table as stored
      for each statement execute function private.forget_deleted()', name);
  end loop;
end
$$;
create trigger note_deleted after delete on public.team_players referencing old table as gone
  for each statement execute function private.note_deleted_squad();
create trigger note_deleted after delete on public.user_playlists referencing old table as gone
  for each statement execute function private.note_deleted_contents();

revoke execute on function private.note_deleted_squad() from public;
