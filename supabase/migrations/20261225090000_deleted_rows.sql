-- What an account deleted, so that its other computers learn of it.
--
-- They delete what is gone from a match that goes on. A match that was deleted takes its contents along and leaves
-- one note, for itself: other computers keep their copy, and send all of it again once somebody works in it.
create table public.deleted_rows (
  id bigint generated always as identity primary key,
  user_id uuid not null references auth.users on delete cascade,
  table_name text not null,
  row_id text not null,
  updated_at timestamptz not null,
  unique (user_id, table_name, row_id)
);
create index on public.deleted_rows (user_id, updated_at);

alter table public.deleted_rows enable row level security;
create policy owner on public.deleted_rows for select to authenticated
  using (user_id = (select auth.uid()));
create policy not_suspended on public.deleted_rows as restrictive to authenticated
  using (not (select private.is_suspended()));
revoke all on public.deleted_rows from anon, authenticated;
grant select on public.deleted_rows to authenticated;

create function private.note_deleted(p_table text, p_ids text[]) returns void
language plpgsql security definer set search_path = '' as $$
declare
  noted_at timestamptz := date_trunc('milliseconds', clock_timestamp());
begin
  -- An account that is being deleted has no row any more, and nobody left to take notes for.
  insert into public.deleted_rows (user_id, table_name, row_id, updated_at)
    select users.id, p_table, row_id, noted_at from unnest(p_ids) as row_id
    join auth.users on users.id = auth.uid()
    on conflict (user_id, table_name, row_id) do update set updated_at = excluded.updated_at;
  delete from public.deleted_rows
    where user_id = auth.uid() and updated_at < noted_at - interval '1 year';
end
$$;

-- Only the owner's own deletions count: an operator who clears up must not empty the owner's computers.
create function private.note_deleted_match() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if old.user_id = auth.uid() then
    perform private.note_deleted(tg_table_name, array[old.id]);
  end if;
  return old;
end
$$;

-- What goes along with a deleted match leaves no notes. A match that has not arrived yet is another matter: a line
-- may have failed between it and its contents.
create function private.note_deleted_contents() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.note_deleted(tg_table_name, array(
    select id from gone
    where user_id = auth.uid() and (
      exists (select from public.matches where matches.id = gone.match_id and matches.user_id = gone.user_id)
      or not exists (
        select from public.deleted_rows
        where deleted_rows.user_id = gone.user_id and table_name = 'matches' and row_id = gone.match_id
      )
    )
  ));
  return null;
end
$$;

-- Restored and imported rows may have an id that was deleted once.
create function private.forget_deleted() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  delete from public.deleted_rows using stored
    where deleted_rows.user_id = stored.user_id and table_name = tg_table_name and row_id = stored.id;
  return null;
end
$$;

do $$
declare
  name text;
begin
  foreach name in array array['players', 'match_events', 'event_drawings', 'player_tracks', 'match_videos']
  loop
    -- As for other writes: a note that is stored late must not lie behind one that was already read.
    execute format('create trigger take_turns_deleting before delete on public.%I
      for each statement execute function private.take_turns()', name);
    execute format('create trigger note_deleted after delete on public.%I referencing old table as gone
      for each statement execute function private.note_deleted_contents()', name);
    execute format('create trigger forget_deleted after insert on public.%I referencing new table as stored
      for each statement execute function private.forget_deleted()', name);
    -- A drawing takes over the id of another one for the same event.
    execute format('create trigger forget_deleted_on_update after update on public.%I
      referencing new table as stored for each statement execute function private.forget_deleted()', name);
  end loop;
end
$$;
create trigger take_turns_deleting before delete on public.matches
  for each statement execute function private.take_turns();
-- Before its contents go.
create trigger note_deleted before delete on public.matches
  for each row execute function private.note_deleted_match();

revoke execute on function private.note_deleted(text, text[]), private.note_deleted_match(),
  private.note_deleted_contents(), private.forget_deleted() from public;
