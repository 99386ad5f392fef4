-- The functions of the admin console. The console only hides what somebody may not do: these decide.
--
-- The owner of the platform, from whom no administrator can take rights, is named in the SQL editor:
--   insert into private.settings values ('owner_email', '<address>')
--     on conflict (name) do update set value = excluded.value;
--
-- Written in plpgsql, which looks for tables when it is called: some of them come with later migrations.

create table private.settings (
  name text primary key,
  value text not null
);

-- Addresses as text and no foreign keys: entries outlive the accounts.
create table private.admin_audit (
  id bigint generated always as identity primary key,
  created_at timestamptz not null default clock_timestamp(),
  actor_id uuid,
  actor_email text,
  action text not null,
  target_user_id uuid,
  target_email text,
  detail jsonb not null default '{}'
);

create table private.tag_panels_history (
  id bigint generated always as identity primary key,
  user_id uuid not null references auth.users on delete cascade,
  sport text not null,
  panels jsonb not null,
  saved_at timestamptz not null, -- when the user had saved these boards
  kept_at timestamptz not null default clock_timestamp()
);
create index on private.tag_panels_history (user_id, sport, id);


-- Who may do what. Each function begins with one of these two.

create function private.require_staff() returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not private.is_staff() then
    raise exception 'Only platform staff can do this' using hint = 'staff_only', errcode = '42501';
  end if;
end
$$;

create function private.require_full_admin() returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not private.is_full_admin() then
    raise exception 'Only a full admin can do this' using hint = 'full_admin_only', errcode = '42501';
  end if;
end
$$;

-- For changes of who is staff. Of two admins who act at once the second one waits here, before he is checked:
-- otherwise both would pass, and each could take the other's rights.
create function private.take_staff_turn() returns void
language plpgsql set search_path = '' as $$
begin
  perform pg_advisory_xact_lock(hashtextextended('staff', 0));
end
$$;

create function private.is_owner(p_user_id uuid) returns boolean
language plpgsql stable security definer set search_path = '' as $$
begin
  return exists (
    select from auth.users join private.settings on name = 'owner_email'
    where users.id = p_user_id and lower(users.email) = lower(trim(value))
  );
end
$$;

create function private.require_account(p_user_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not exists (select from auth.users where id = p_user_id) then
    raise exception 'This account no longer exists' using hint = 'account_gone';
  end if;
end
$$;

-- Before an account is suspended or deleted.
create function private.require_unprotected(p_user_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_account(p_user_id);
  if p_user_id = auth.uid() then
    raise exception 'You cannot do this to your own account' using hint = 'own_account';
  elsif private.is_owner(p_user_id) then
    raise exception 'The owner account is protected' using hint = 'owner_protected';
  elsif exists (select from public.user_roles where user_id = p_user_id and role = 'admin') then
    raise exception 'Remove the admin role first' using hint = 'still_staff';
  end if;
end
$$;

-- Writing into other accounts takes their turns, as `private.take_turns` does for the caller's: a computer would never
-- fetch a row that is stored behind a newer one. All at once and in one order, so that two writers cannot wait for
-- each other; the tag boards come before, since functions that write those of everybody lock their table.
create function private.take_turns_of(variadic p_users uuid[]) returns void
language plpgsql security definer set search_path = '' as $$
declare
  account uuid;
begin
  lock table public.user_tag_panels in row exclusive mode;
  for account in select distinct id from unnest(p_users || auth.uid()) as id where id is not null order by id
  loop
    perform pg_advisory_xact_lock(hashtextextended(account::text, 0));
  end loop;
end
$$;


-- The audit log. Each changing function writes its entry in its own transaction.

create function private.recorded_actions() returns text[]
language sql immutable set search_path = '' as $$
  select array[
    'grant_admin', 'revoke_admin', 'set_staff_level', 'suspend_account', 'unsuspend_account', 'set_password',
    'confirm_email', 'create_user', 'delete_user', 'export_project', 'import_project', 'move_project',
    'delete_project', 'restore_tag_panels', 'set_app_config', 'set_app_defaults', 'apply_app_defaults',
    'push_football_panels'
  ]
$$;

create function private.record_action(p_action text, p_target uuid default null, p_detail jsonb default '{}')
returns void language plpgsql security definer set search_path = '' as $$
begin
  if not p_action = any (private.recorded_actions()) then
    raise exception 'Not among the recorded actions: %', p_action;
  end if;
  insert into private.admin_audit (actor_id, actor_email, action, target_user_id, target_email, detail) values (
    auth.uid(), (select email from auth.users where id = auth.uid()),
    p_action, p_target, (select email from auth.users where id = p_target), p_detail
  );
end
$$;

create function public.admin_log_action(
  p_action text, p_target_user uuid default null, p_target_email text default null, p_detail jsonb default '{}'
) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_staff();
  if p_action is null or p_action !~ '^[a-z_]{1,40}$' or p_action = any (private.recorded_actions()) then
    raise exception 'The backend records this action itself, or does not know it';
  end if;
  if length(p_detail::text) > 2000 then
    raise exception 'The detail of an entry is too long';
  end if;
  insert into private.admin_audit (actor_id, actor_email, action, target_user_id, target_email, detail) values (
    auth.uid(), (select email from auth.users where id = auth.uid()), p_action, p_target_user,
    left(coalesce(p_target_email, (select email from auth.users where id = p_target_user)), 255),
    coalesce(p_detail, '{}')
  );
end
$$;

create function public.admin_list_audit(p_limit int default 100, p_offset int default 0) returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_staff();
  return (
    select coalesce(json_agg(entry), '[]') from (
      select id::text, created_at, actor_email, action, target_email, target_user_id, detail
      from private.admin_audit order by admin_audit.id desc
      limit least(greatest(p_limit, 0), 1000) offset greatest(p_offset, 0)
    ) entry
  );
end
$$;


-- Staff

create function public.admin_my_staff_level() returns text
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_staff();
  return coalesce((select level from public.staff_levels where user_id = auth.uid()), 'full');
end
$$;

create function public.admin_list_staff() returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_full_admin();
  return (
    select coalesce(json_agg(member), '[]') from (
      select users.id as user_id, coalesce(users.email, '') as email, coalesce(level, 'full') as level
      from public.user_roles join auth.users on users.id = user_roles.user_id
      left join public.staff_levels on staff_levels.user_id = users.id
      where user_roles.role = 'admin' order by users.email
    ) member
  );
end
$$;

-- The level stays when the role is taken away: support that gets the role back is support again.
create function public.admin_set_user_role(p_user_id uuid, p_make_admin boolean) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.take_staff_turn();
  perform private.require_full_admin();
  perform private.require_account(p_user_id);
  if p_make_admin then
    -- Staff can't be suspended, so nobody could reactivate it in the console.
    if exists (select from public.account_status where user_id = p_user_id and suspended) then
      raise exception 'Reactivate this account first' using hint = 'still_suspended';
    end if;
    insert into public.user_roles (user_id, role) values (p_user_id, 'admin') on conflict do nothing;
  else
    if p_user_id = auth.uid() then
      raise exception 'You cannot remove your own admin role' using hint = 'own_role';
    elsif private.is_owner(p_user_id) then
      raise exception 'Cannot revoke the primary admin account' using hint = 'owner_role';
    end if;
    delete from public.user_roles where user_id = p_user_id and role = 'admin';
  end if;
  perform private.record_action(case when p_make_admin then 'grant_admin' else 'revoke_admin' end, p_user_id);
end
$$;

create function public.admin_set_staff_level(p_user_id uuid, p_level text) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.take_staff_turn();
  perform private.require_full_admin();
  if p_level is null or p_level not in ('full', 'sales', 'support') then
    raise exception 'Unknown staff level';
  elsif not exists (select from public.user_roles where user_id = p_user_id and role = 'admin') then
    raise exception 'This account is not on the staff' using hint = 'not_staff';
  elsif p_level <> 'full' and p_user_id = auth.uid() then
    raise exception 'You cannot change your own staff level' using hint = 'own_level';
  elsif p_level <> 'full' and private.is_owner(p_user_id) then
    raise exception 'Cannot demote primary admin' using hint = 'owner_level';
  end if;
  insert into public.staff_levels (user_id, level) values (p_user_id, p_level)
    on conflict (user_id) do update set level = excluded.level;
  perform private.record_action('set_staff_level', p_user_id, jsonb_build_object('level', p_level));
end
$$;


-- Accounts

create function public.admin_platform_stats() returns json
language plpgsql stable security definer set search_path = '' set statement_timeout = '55s' as $$
begin
  perform private.require_staff();
  return json_build_object(
    'users', (select count(*) from auth.users),
    'projects', (select count(*) from public.projects),
    'matches', (select count(*) from public.matches),
    'events', (select count(*) from public.match_events),
    'suspended', (select count(*) from public.account_status where suspended)
  );
end
$$;

-- The newest first. `strpos`, not `like`: "%" and "_" in a search are letters.
create function public.admin_list_accounts(
  p_search text default null, p_limit int default 500, p_offset int default 0
) returns json
language plpgsql stable security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  wanted text := lower(trim(p_search));
begin
  perform private.require_staff();
  return (
    with named as (
      select users.id, coalesce(email, '') as email, users.created_at, last_sign_in_at,
        coalesce(display_name, raw_user_meta_data ->> 'display_name') as display_name
      from auth.users left join public.profiles on user_id = users.id
    ), page as materialized (
      select * from named
      where coalesce(wanted, '') = '' or strpos(lower(email), wanted) > 0 or strpos(lower(display_name), wanted) > 0
      order by created_at desc nulls last, id
      limit least(greatest(p_limit, 0), 500) offset greatest(p_offset, 0)
    )
    select coalesce(json_agg(account), '[]') from (
      select id as user_id, email, display_name,
        exists (select from public.user_roles where user_id = page.id and role = 'admin') as is_admin,
        exists (select from public.account_status where user_id = page.id and suspended) as suspended,
        (select count(*) from public.projects where user_id = page.id) as project_count,
        (select count(*) from public.matches where user_id = page.id) as match_count,
        (select count(*) from public.match_events where user_id = page.id) as event_count,
        created_at, last_sign_in_at
      from page order by created_at desc nulls last, id
    ) account
  );
end
$$;

-- Others can write rows that name this account's matches: only its own rows count.
create function public.admin_user_workspace(p_user_id uuid) returns json
language plpgsql stable security definer set search_path = '' set statement_timeout = '55s' as $$
begin
  perform private.require_staff();
  perform private.require_account(p_user_id);
  return (
    with events as materialized (
      select match_id, count(*) as event_count from public.match_events where user_id = p_user_id group by match_id
    ), squads as materialized (
      select match_id, count(*) as player_count from public.players where user_id = p_user_id group by match_id
    ), games as materialized (
      select matches.*, coalesce(event_count, 0) as event_count, coalesce(player_count, 0) as player_count
      from public.matches
      left join events on events.match_id = matches.id left join squads on squads.match_id = matches.id
      where user_id = p_user_id
    )
    select json_build_object(
      'user_id', users.id, 'email', users.email, 'display_name', coalesce(display_name, raw_user_meta_data ->> 'display_name'),
      'created_at', users.created_at, 'last_sign_in_at', users.last_sign_in_at,
      'is_admin', exists (select from public.user_roles where user_id = users.id and role = 'admin'),
      'projects', (
        select coalesce(json_agg(project), '[]') from (
          select projects.id, projects.name, projects.description, count(games.id) as match_count,
            coalesce(sum(games.event_count), 0) as event_count, projects.created_at
          from public.projects left join games on games.project_id = projects.id
          where projects.user_id = p_user_id
          group by projects.id order by projects.created_at desc, projects.id
        ) project
      ),
      'matches', (
        select coalesce(json_agg(game), '[]') from (
          select id, home_team_name, away_team_name, home_score, away_score, competition, match_date, sport,
            event_count, player_count
          from games order by created_at desc, id
        ) game
      )
    ) from auth.users left join public.profiles on profiles.user_id = users.id where users.id = p_user_id
  );
end
$$;

create function public.admin_account_extras(p_user_id uuid) returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_staff();
  return (
    select json_build_object(
      'suspended', coalesce(suspended, false),
      'suspend_reason', case when suspended then suspend_reason end,
      'email_confirmed', email_confirmed_at is not null
    )
    from auth.users left join public.account_status on user_id = users.id where users.id = p_user_id
  );
end
$$;

create function public.admin_list_shares(p_user_id uuid) returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_staff();
  if to_regclass('public.match_shares') is null then
    return '[]';
  end if;
  return (
    select coalesce(json_agg(share), '[]') from (
      select match_shares.id, viewer_email, match_shares.role, viewer_id is not null as joined,
        home_team_name || ' vs ' || away_team_name as match_label, projects.name as project_name, last_seen_at
      from public.match_shares
      left join public.matches on matches.id = match_shares.match_id::text and matches.user_id = p_user_id
      left join public.projects
        on projects.id = coalesce(match_shares.project_id::text, matches.project_id) and projects.user_id = p_user_id
      where owner_id = p_user_id order by match_shares.created_at
    ) share
  );
end
$$;

-- Only the sessions end. Signing in goes on working, or nobody could read the reason.
create function public.admin_set_suspended(p_user_id uuid, p_suspended boolean, p_reason text default null)
returns void language plpgsql security definer set search_path = '' as $$
declare
  reason text := case when p_suspended then nullif(trim(p_reason), '') end;
begin
  perform private.take_staff_turn();
  perform private.require_full_admin();
  if length(reason) > 2000 then
    raise exception 'The reason is too long' using hint = 'reason_too_long';
  end if;
  if p_suspended then
    perform private.require_unprotected(p_user_id);
    delete from auth.sessions where user_id = p_user_id;
  else
    perform private.require_account(p_user_id);
  end if;
  insert into public.account_status (user_id, suspended, suspend_reason) values (p_user_id, p_suspended, reason)
    on conflict (user_id) do update set suspended = excluded.suspended, suspend_reason = excluded.suspend_reason;
  perform private.record_action(
    case when p_suspended then 'suspend_account' else 'unsuspend_account' end,
    p_user_id, jsonb_build_object('reason', reason)
  );
end
$$;

create function private.password_digest(p_password text) returns text
language plpgsql set search_path = '' as $$
begin
  if length(coalesce(p_password, '')) < 8 then
    raise exception 'Password must be at least 8 characters' using hint = 'password_too_short';
  elsif octet_length(p_password) > 72 then
    raise exception 'This password is too long' using hint = 'password_too_long'; -- bcrypt would ignore the rest
  end if;
  return extensions.crypt(p_password, extensions.gen_salt('bf', 10));
end
$$;

create function public.admin_set_password(p_user_id uuid, p_password text) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_full_admin();
  perform private.require_account(p_user_id);
  -- Whoever knows it could sign in as the owner.
  if private.is_owner(p_user_id) and p_user_id <> auth.uid() then
    raise exception 'The owner account is protected' using hint = 'owner_protected';
  end if;
  update auth.users set encrypted_password = private.password_digest(p_password), updated_at = now()
    where id = p_user_id;
  delete from auth.sessions where user_id = p_user_id and id::text is distinct from auth.jwt() ->> 'session_id';
  perform private.record_action('set_password', p_user_id);
end
$$;

create function public.admin_confirm_email(p_user_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_full_admin();
  perform private.require_account(p_user_id);
  update auth.users set email_confirmed_at = coalesce(email_confirmed_at, now()), updated_at = now()
    where id = p_user_id;
  perform private.record_action('confirm_email', p_user_id);
end
$$;

create function public.admin_create_user(
  p_email text, p_password text, p_display_name text default null, p_confirm_email boolean default true
) returns json
language plpgsql security definer set search_path = '' as $$
declare
  address text := lower(trim(p_email));
  display_name text := nullif(trim(p_display_name), '');
  account uuid := gen_random_uuid();
begin
  perform private.require_full_admin();
  if coalesce(address, '') !~ '^[^\s@]+@[^\s@]+\.[^\s@]+$' or length(address) > 255 then
    raise exception 'Invalid email' using hint = 'invalid_email';
  elsif length(display_name) > 200 then
    raise exception 'This display name is too long' using hint = 'name_too_long';
  elsif exists (select from auth.users where lower(email) = address) then
    raise exception 'This email is already registered' using hint = 'email_taken', errcode = 'unique_violation';
  end if;
  insert into auth.users (
    instance_id, id, aud, role, email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data,
    created_at, updated_at, confirmation_token, recovery_token, email_change_token_new, email_change
  ) values (
    '00000000-0000-0000-0000-000000000000', account, 'authenticated', 'authenticated', address,
    private.password_digest(p_password), case when p_confirm_email then now() end,
    '{"provider": "email", "providers": ["email"]}',
    jsonb_build_object('display_name', coalesce(display_name, split_part(address, '@', 1))),
    now(), now(), '', '', '', ''
  );
  insert into auth.identities (provider_id, user_id, identity_data, provider, created_at, updated_at) values (
    account::text, account,
    jsonb_build_object('sub', account, 'email', address, 'email_verified', p_confirm_email, 'phone_verified', false),
    'email', now(), now()
  );
  perform private.record_action(
    'create_user', account, jsonb_build_object('email', address, 'email_confirmed', p_confirm_email)
  );
  return json_build_object('user_id', account, 'email', address, 'email_confirmed', p_confirm_email);
end
$$;

create function public.admin_delete_user(p_user_id uuid) returns void
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
begin
  perform private.take_staff_turn();
  perform private.require_full_admin();
  perform private.require_unprotected(p_user_id);
  perform private.take_turns_of(p_user_id);
  perform private.record_action('delete_user', p_user_id);
  -- Older hosted projects keep an account that owns files, and none lets SQL delete files.
  if exists (
    select from pg_attribute where attrelid = to_regclass('storage.objects') and attname = 'owner' and not attisdropped
  ) then
    update storage.objects set owner = null where owner = p_user_id;
  end if;
  delete from auth.users where id = p_user_id;
end
$$;


-- Projects

-- Takes the turns of the project's owner and of the others, and answers the owner.
create function private.take_project(p_project_id text, variadic p_others uuid[] default '{}') returns uuid
language plpgsql security definer set search_path = '' as $$
declare
  holder uuid := (select user_id from public.projects where id = p_project_id);
begin
  perform private.take_turns_of(variadic p_others || holder);
  -- It may have gone to somebody else while this one waited.
  if not exists (select from public.projects where id = p_project_id and user_id = holder) then
    raise exception 'This project is no longer in the account' using hint = 'project_moved';
  end if;
  return holder;
end
$$;

-- What hangs on the matches of a project, by the name of its table.
create function private.match_tables() returns text[]
language sql immutable set search_path = '' as $$
  select array[
    'players', 'match_events', 'event_drawings', 'player_tracks', 'match_videos', 'user_playlists'
  ]
$$;

create function private.matches_of(p_project_id text, p_user_id uuid) returns text[]
language plpgsql stable security definer set search_path = '' as $$
begin
  return array(select id from public.matches where project_id = p_project_id and user_id = p_user_id);
end
$$;

-- `json`, not `jsonb`, which ends at 256 MB.
create function public.admin_export_project(p_project_id text) returns json
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  project public.projects;
  games text[];
  contents json[] := '{}';
  rows json;
  name text;
begin
  perform private.require_staff();
  select * into project from public.projects where id = p_project_id;
  if project.id is null then
    raise exception 'This project no longer exists' using hint = 'project_gone';
  end if;
  games := private.matches_of(p_project_id, project.user_id);
  foreach name in array private.match_tables()
  loop
    execute format(
      $query$ select coalesce(json_agg(r), '[]') from (
        select * from public.%I where user_id = $1 and match_id = any ($2) order by created_at, id
      ) r $query$, name
    ) into rows using project.user_id, games;
    contents := contents || rows;
  end loop;
  perform private.record_action(
    'export_project', project.user_id, jsonb_build_object('project_id', project.id, 'name', project.name)
  );
  return json_build_object(
    'format', 'zorvane-admin-project',
    'project', row_to_json(project),
    'matches', (
      select coalesce(json_agg(r), '[]') from (
        select * from public.matches where user_id = project.user_id and project_id = p_project_id
        order by created_at, id
      ) r
    ),
    'players', contents[1], 'match_events', contents[2], 'event_drawings', contents[3],
    'player_tracks', contents[4], 'match_videos', contents[5], 'user_playlists', contents[6]
  );
end
$$;

-- Stores rows of a backup that hang on one of `p_parents`, in the columns that the table has, whatever else they
-- carry. A column that an older backup lacks gets its default.
create function private.insert_backup_rows(
  p_table text, p_rows json, p_user_id uuid, p_parent text default null, p_parents text[] default null
) returns bigint
language plpgsql security definer set search_path = '' as $$
declare
  names text;
  taken text;
  written bigint;
begin
  select string_agg(quote_ident(attname), ', ' order by attnum), string_agg(
      case when attnotnull and atthasdef then format('coalesce(r.%I, %s)', attname, pg_get_expr(adbin, adrelid))
        else format('r.%I', attname) end, ', ' order by attnum)
    into names, taken
    from pg_attribute left join pg_attrdef on adrelid = attrelid and adnum = attnum
    where attrelid = format('public.%I', p_table)::regclass and attnum > 0 and not attisdropped
      and attname <> 'user_id';
  execute format(
    'insert into public.%1$I (user_id, %2$s) select $1, %3$s from json_populate_recordset(null::public.%1$I, $2) r %4$s',
    p_table, names, taken, case when p_parent is not null then format('where r.%I = any ($3)', p_parent) end
  ) using p_user_id, p_rows, p_parents;
  get diagnostics written = row_count;
  return written;
end
$$;

-- The client gives all records new ids. One that exists already ends the import, and nothing of it stays.
create function public.admin_import_project(p_target_user uuid, p_payload json) returns json
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  project_id text := p_payload -> 'project' ->> 'id';
  games text[];
  counts jsonb;
  name text;
begin
  perform private.require_full_admin();
  perform private.require_account(p_target_user);
  if p_payload ->> 'format' is distinct from 'zorvane-admin-project' or project_id is null then
    raise exception 'Not a Brellik project backup' using hint = 'no_backup';
  end if;
  perform private.take_turns_of(p_target_user);
  begin
    perform private.insert_backup_rows('projects', json_build_array(p_payload -> 'project'), p_target_user);
    counts := jsonb_build_object('matches', private.insert_backup_rows(
      'matches', p_payload -> 'matches', p_target_user, 'project_id', array[project_id]
    ));
    games := private.matches_of(project_id, p_target_user);
    foreach name in array private.match_tables()
    loop
      counts := counts || jsonb_build_object(name, private.insert_backup_rows(
        name, p_payload -> name, p_target_user, 'match_id', games
      ));
    end loop;
  exception
    when unique_violation then
      raise exception 'Records of this backup are stored already' using hint = 'already_stored', detail = sqlerrm;
    when data_exception or integrity_constraint_violation then
      raise exception 'This backup holds values that cannot be stored' using hint = 'bad_values', detail = sqlerrm;
  end;
  perform private.record_action('import_project', p_target_user, jsonb_build_object(
    'project_id', project_id, 'name', p_payload -> 'project' ->> 'name', 'counts', counts
  ));
  return json_build_object('project_id', project_id, 'counts', counts);
end
$$;

-- What the old owner shared ends: it was his to show.
create function public.admin_move_project(p_project_id text, p_target_user uuid) returns void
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
  perform private.record_action('move_project', p_target_user, jsonb_build_object(
    'project_id', p_project_id, 'name', (select projects.name from public.projects where id = p_project_id),
    'from', (select email from auth.users where id = holder)
  ));
end
$$;

create function public.admin_delete_project(p_project_id text) returns void
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  holder uuid;
  games text[];
  noted_at timestamptz;
begin
  perform private.require_full_admin();
  holder := private.take_project(p_project_id);
  games := private.matches_of(p_project_id, holder);
  perform private.record_action('delete_project', holder, jsonb_build_object(
    'project_id', p_project_id, 'name', (select name from public.projects where id = p_project_id)
  ));
  -- As if the owner had deleted them: a tag that his computer still sends would otherwise lie there without its match.
  noted_at := date_trunc('milliseconds', clock_timestamp());
  insert into public.deleted_rows (user_id, table_name, row_id, updated_at)
    select holder, 'matches', id, noted_at from unnest(games) as id
    union all select holder, 'projects', p_project_id, noted_at
    on conflict (user_id, table_name, row_id) do update set updated_at = excluded.updated_at;
  delete from public.matches where id = any (games);
  delete from public.projects where id = p_project_id;
end
$$;


-- Tag boards, and those before them

create function private.boards_in(p_panels jsonb) returns setof jsonb
language sql immutable set search_path = '' as $$
  select * from jsonb_array_elements(case when jsonb_typeof(p_panels) = 'array' then p_panels else '[]' end)
$$;

create function private.board_names(p_panels jsonb) returns text
language sql immutable set search_path = '' as $$
  select coalesce(string_agg(board ->> 'name', ', '), '') from private.boards_in(p_panels) as board
$$;

create function private.keep_tag_panels(p_stored public.user_tag_panels) returns void
language plpgsql security definer set search_path = '' as $$
begin
  -- Never the same boards twice in a row.
  if p_stored.panels = '[]' or p_stored.panels is not distinct from (
    select panels from private.tag_panels_history
    where user_id = p_stored.user_id and sport = p_stored.sport order by id desc limit 1
  ) then
    return;
  end if;
  insert into private.tag_panels_history (user_id, sport, panels, saved_at)
    values (p_stored.user_id, p_stored.sport, p_stored.panels, p_stored.updated_at);
  delete from private.tag_panels_history where id in (
    select id from private.tag_panels_history
    where user_id = p_stored.user_id and sport = p_stored.sport order by id desc offset 30
  );
end
$$;

-- Somebody who edits his boards saves them every few seconds: not each of these is a version.
create function private.keep_changed_tag_panels() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  if old.user_id is distinct from auth.uid()
    or not exists (
      select from private.tag_panels_history
      where user_id = old.user_id and sport = old.sport and kept_at > clock_timestamp() - interval '10 minutes'
    )
    or 1 < (
      select count(*) from private.boards_in(old.panels) as was
      full join private.boards_in(new.panels) as now on was ->> 'id' = now ->> 'id'
      where was is distinct from now
    )
  then
    perform private.keep_tag_panels(old);
  end if;
  return null;
end
$$;
create trigger keep_changed after update on public.user_tag_panels
  for each row when (old.panels is distinct from new.panels)
  execute function private.keep_changed_tag_panels();

create function public.admin_tag_panels_status(p_email text) returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_full_admin();
  return (
    select coalesce(json_agg(status), '[]') from (
      select users.id as user_id, sports.sport, (select count(*) from private.boards_in(panels)) as boards,
        private.board_names(panels) as board_names, user_tag_panels.updated_at,
        (select count(*) from private.tag_panels_history as kept
          where kept.user_id = users.id and kept.sport = sports.sport) as history_versions
      from auth.users cross join unnest(array['football', 'handball']) as sports (sport)
      left join public.user_tag_panels on user_tag_panels.user_id = users.id and user_tag_panels.sport = sports.sport
      where lower(users.email) = lower(trim(p_email)) order by sports.sport
    ) status
  );
end
$$;

create function public.list_tag_panels_history(p_user_id uuid, p_sport text) returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_full_admin();
  return (
    select coalesce(json_agg(version), '[]') from (
      select kept.id::text, saved_at, (select count(*) from private.boards_in(panels)) as boards,
        private.board_names(panels) as board_names
      from private.tag_panels_history as kept
      where user_id = p_user_id and sport = p_sport order by kept.id desc
    ) version
  );
end
$$;

-- The new time of change lets the restored boards win on the user's computers.
create function public.restore_tag_panels_version(p_history_id bigint) returns void
language plpgsql security definer set search_path = '' as $$
declare
  version private.tag_panels_history;
  stored public.user_tag_panels;
begin
  perform private.require_full_admin();
  select * into version from private.tag_panels_history where id = p_history_id;
  if version.id is null then
    raise exception 'This version is no longer kept' using hint = 'version_gone';
  end if;
  perform private.take_turns_of(version.user_id);
  select * into stored from public.user_tag_panels where user_id = version.user_id and sport = version.sport;
  if stored.id is not null then
    perform private.keep_tag_panels(stored);
  end if;
  insert into public.user_tag_panels (user_id, sport, panels) values (version.user_id, version.sport, version.panels)
    on conflict (user_id, sport) do update set panels = excluded.panels;
  perform private.record_action('restore_tag_panels', version.user_id, jsonb_build_object(
    'sport', version.sport, 'saved_at', version.saved_at
  ));
end
$$;


-- The settings of the platform leave entries, too, whichever way they are written.

create function private.record_app_config() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.record_action('set_app_config', null, jsonb_build_object('key', new.key));
  return null;
end
$$;
create trigger record_change after insert or update on public.app_config
  for each row execute function private.record_app_config();

create function private.record_app_defaults() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  changed jsonb := (
    select coalesce(jsonb_agg(key), '[]') from jsonb_each(to_jsonb(new))
    where value is distinct from to_jsonb(old) -> key and key not in ('updated_at', 'updated_by')
  );
begin
  -- An account that is deleted only takes its name off the row.
  if changed <> '[]' or new.updated_by is not null then
    perform private.record_action('set_app_defaults', null, jsonb_build_object('changed', changed));
  end if;
  return null;
end
$$;
create trigger record_change after update on public.app_defaults
  for each row execute function private.record_app_defaults();

-- Two functions write the boards of every account. Nobody else may write boards meanwhile: a computer would never
-- fetch a row that is stored behind a newer one.
alter function public.apply_app_defaults_to_all_users() set schema private;
alter function public.push_football_panels() set schema private;
revoke execute on function private.apply_app_defaults_to_all_users(), private.push_football_panels()
  from authenticated;

create function public.apply_app_defaults_to_all_users() returns bigint
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  accounts bigint;
begin
  perform private.require_full_admin();
  lock table public.user_tag_panels in share row exclusive mode;
  accounts := private.apply_app_defaults_to_all_users();
  -- The application of each administrator calls this when it starts, mostly in vain.
  if accounts > 0 then
    perform private.record_action('apply_app_defaults', null, jsonb_build_object('accounts', accounts));
  end if;
  return accounts;
end
$$;

create function public.push_football_panels() returns jsonb
language plpgsql security definer set search_path = '' set statement_timeout = '55s' as $$
declare
  pushed jsonb;
begin
  perform private.require_full_admin();
  lock table public.user_tag_panels in share row exclusive mode;
  pushed := private.push_football_panels();
  perform private.record_action('push_football_panels', null, jsonb_build_object('accounts', pushed -> 'upserted'));
  return pushed;
end
$$;


-- What appears in `public` is open to everybody until it is closed.
do $$
declare
  name regprocedure;
begin
  for name in
    select oid from pg_proc where pronamespace = 'public'::regnamespace and (
      proname like 'admin\_%' or proname in (
        'list_tag_panels_history', 'restore_tag_panels_version', 'apply_app_defaults_to_all_users',
        'push_football_panels'
      )
    )
  loop
    execute format('revoke execute on function %s from public, anon', name);
    execute format('grant execute on function %s to authenticated', name);
  end loop;
  for name in select oid from pg_proc where pronamespace = 'private'::regnamespace
  loop
    execute format('revoke execute on function %s from public', name);
  end loop;
end
$$;
