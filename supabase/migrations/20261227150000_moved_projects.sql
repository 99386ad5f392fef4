-- An operator may move a project while its owner works in it. What his computers still send goes to the new owner, until
-- each of them has learned of the move: by a note, as of a deletion.

create table private.moved_rows (
  old_owner uuid references auth.users on delete cascade,
  row_id text, -- of the project, and of each of its matches
  project_id text not null,
  moved_at timestamptz not null default now(),
  left_by text[] not null default '{}', -- the sessions that have learned of it
  primary key (old_owner, row_id)
);

create function private.session_id() returns text
language sql stable set search_path = '' as $$ select coalesce(auth.jwt() ->> 'session_id', '') $$;

-- Stores a row that belongs to a moved project as the new owner's, in place of the sender's. The sender sees nothing of
-- it: that is why no row rule could allow it. `security definer` passes the rules over, so all of them stand here.
create function private.hand_on() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  sender uuid := auth.uid();
  parent text;
  heir uuid;
  names text[];
  written bigint;
begin
  if new.user_id is distinct from sender then
    return new;
  end if;
  if tg_table_name = 'matches' then
    parent := new.project_id;
  else
    parent := new.match_id;
  end if;
  if not exists (
    select from private.moved_rows
    where old_owner = sender and row_id = parent and private.session_id() <> all (left_by)
  ) or private.is_suspended() then
    return new;
  end if;
  if tg_table_name = 'matches' then
    select user_id into heir from public.projects where id = parent;
  else
    select user_id into heir from public.matches where id = parent;
  end if;
  if heir is null or heir = sender then
    return new;
  end if;

  new.user_id := heir;
  names := array(
    select quote_ident(attname) from pg_catalog.pg_attribute
    where attrelid = tg_relid and attnum > 0 and not attisdropped
      and attname <> all (array['id', 'user_id', 'project_id', 'match_id', 'created_at'])
  );
  execute format(
    'insert into public.%I as stored select ($1).* on conflict (%s) do update set (%s) = row (%s)
      where stored.user_id = excluded.user_id and %s',
    tg_table_name,
    case tg_table_name when 'event_drawings' then 'event_id, user_id' else 'id' end,
    array_to_string(names, ', '),
    'excluded.' || array_to_string(names, ', excluded.'),
    case tg_table_name
      when 'matches' then 'exists (select from private.moved_rows where old_owner = $2 and row_id = stored.id)'
      else 'stored.match_id = excluded.match_id and $2 is not null'
    end
  ) using new, sender;
  get diagnostics written = row_count;
  if written > 0 then
    if tg_table_name = 'matches' then
      insert into private.moved_rows (old_owner, row_id, project_id)
        select sender, new.id, project_id from private.moved_rows where old_owner = sender and row_id = parent
        on conflict do nothing;
    end if;
    return null;
  end if;
  -- Its id is that of a foreign row: the rules refuse it.
  new.user_id := sender;
  return new;
end
$$;

do $$
declare
  name text;
begin
  foreach name in array private.match_tables() || 'matches'::text
  loop
    execute format('create trigger hand_on before insert on public.%I
      for each row execute function private.hand_on()', name);
  end loop;
end
$$;

-- This session knows of the move, and has sent all it had.
create function public.leave_moved_project(p_project_id text) returns void
language sql security definer set search_path = '' as $$
  update private.moved_rows set left_by = left_by || private.session_id()
    where old_owner = auth.uid() and project_id = p_project_id and private.session_id() <> all (left_by)
$$;

-- As before, with a note for the old owner's computers.
create or replace function public.admin_move_project(p_project_id text, p_target_user uuid) returns void
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  holder uuid;
  games text[];
  name text;
begin
  perform private.require_full_admin();
  perform private.require_account(p_target_user);
  holder := private.take_project(p_project_id, p_target_user);
  if holder = p_target_user then
    raise exception 'The project is in this account already' using hint = 'same_account';
  end if;
  games := private.matches_of(p_project_id, holder);
  if to_regclass('public.match_shares') is not null then
    delete from public.match_shares
      where owner_id = holder and (project_id::text = p_project_id or match_id::text = any (games));
  end if;
  if to_regclass('public.shared_clips') is not null then
    delete from public.shared_clips where owner_id = holder and match_id::text = any (games);
  end if;
  foreach name in array private.match_tables()
  loop
    execute format('update public.%I set user_id = $1 where user_id = $2 and match_id = any ($3)', name)
      using p_target_user, holder, games;
  end loop;
  update public.matches set user_id = p_target_user where id = any (games);
  update public.projects set user_id = p_target_user where id = p_project_id;

  -- It may come back to somebody who had it before. Notes are kept for a year.
  delete from private.moved_rows
    where (old_owner = p_target_user and row_id = any (games || p_project_id)) or moved_at < now() - interval '1 year';
  delete from public.deleted_rows
    where user_id = p_target_user and table_name = 'moved_projects' and row_id = p_project_id;
  insert into private.moved_rows (old_owner, row_id, project_id)
    select holder, id, p_project_id from unnest(games || p_project_id) as id
    on conflict (old_owner, row_id) do update
      set project_id = excluded.project_id, moved_at = excluded.moved_at, left_by = '{}';
  insert into public.deleted_rows (user_id, table_name, row_id, updated_at)
    values (holder, 'moved_projects', p_project_id, date_trunc('milliseconds', clock_timestamp()))
    on conflict (user_id, table_name, row_id) do update set updated_at = excluded.updated_at;

  perform private.record_action('move_project', p_target_user, jsonb_build_object(
    'project_id', p_project_id, 'name', (select projects.name from public.projects where id = p_project_id),
    'from', (select email from auth.users where id = holder)
  ));
end
$$;

revoke execute on function private.session_id(), private.hand_on() from public;
revoke execute on function public.leave_moved_project(text) from public, anon;
grant execute on function public.leave_moved_project(text) to authenticated;
