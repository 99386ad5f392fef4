-- A moved project is its new owner's. Only work that was under way is handed on: that of sessions which existed at the
-- move, each until it has learned of it, and none for longer than 14 days.

-- The row of the project decides. That of a match which was handed on is younger than the move.
create function private.may_hand_on(p_project_id text) returns boolean
language sql stable set search_path = '' as $$
  select exists (
    select from private.moved_rows as moved
    join auth.sessions on sessions.user_id = moved.old_owner and sessions.id::text = private.session_id()
    where moved.old_owner = auth.uid() and moved.row_id = p_project_id
      and sessions.created_at <= moved.moved_at
      and private.session_id() <> all (moved.left_by)
      and moved.moved_at > now() - interval '14 days'
  )
$$;

-- As before, but what comes too late is refused. Stored as the sender's own, a tag would count as sent, and lie where
-- nobody finds it.
create or replace function private.hand_on() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  sender uuid := auth.uid();
  parent text;
  project text;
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
  select project_id into project from private.moved_rows where old_owner = sender and row_id = parent;
  if project is null or private.is_suspended() then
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
  if not private.may_hand_on(project) then
    raise insufficient_privilege using message = 'The project was moved to another account';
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
      when 'matches' then 'exists (select from private.moved_rows
        where old_owner = $2 and row_id = stored.id and project_id = excluded.project_id)'
      else 'stored.match_id = excluded.match_id and $2 is not null'
    end
  ) using new, sender;
  get diagnostics written = row_count;
  if written > 0 then
    if tg_table_name = 'matches' then
      insert into private.moved_rows (old_owner, row_id, project_id) values (sender, new.id, project)
        on conflict do nothing;
    end if;
    return null;
  end if;
  -- Its id is that of a foreign row: the rules refuse it.
  new.user_id := sender;
  return new;
end
$$;

-- Whether a project that was moved takes nothing from this session. A computer asks before it sends: a refusal doesn't
-- say which of many rows it means.
create function public.is_project_closed(p_project_id text) returns boolean
language sql stable security definer set search_path = '' as $$
  select not exists (select from public.projects where id = p_project_id and user_id = auth.uid())
    and not private.may_hand_on(p_project_id)
$$;

revoke execute on function private.may_hand_on(text) from public;
revoke execute on function public.is_project_closed(text) from public, anon;
grant execute on function public.is_project_closed(text) to authenticated;
