-- The twelve tables that every copy of the application keeps in step with its local store.
--
-- - Ids are text: a desktop may push any text as the id of a player, a video or an event.
-- - No foreign keys between these tables: rows arrive in the order of the tables, and a match that is
--   gone must not hold back the events that another computer still sends.
-- - No column that the local store lacks: it could not take the row.

create table public.projects (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  name text not null,
  description text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.teams (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  name text not null,
  country text,
  primary_color text,
  logo_url text,
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.team_players (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  team_id text not null,
  name text not null,
  number bigint,
  position text,
  birth_date text,
  nationality text,
  photo_url text,
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.matches (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  project_id text not null,
  home_team_name text not null,
  away_team_name text not null,
  home_team_logo text,
  away_team_logo text,
  home_score bigint not null default 0,
  away_score bigint not null default 0,
  status text not null default 'setup',
  match_date text,
  competition text,
  venue text,
  sport text not null default 'football',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.players (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text not null,
  team text not null,
  name text not null,
  number bigint,
  position text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.match_events (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text not null,
  video_id text,
  event_type text not null,
  event_label text,
  team text not null,
  player_id text,
  timestamp_seconds double precision not null default 0,
  start_clip_seconds double precision,
  end_clip_seconds double precision,
  start_x double precision,
  start_y double precision,
  end_x double precision,
  end_y double precision,
  half bigint default 1,
  panel_id text,
  panel_name text,
  panel_kind text,
  sub_tags jsonb not null default '[]',
  notes text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.event_drawings (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text not null,
  event_id text not null,
  video_id text,
  elements jsonb not null default '[]',
  canvas_width bigint not null default 1920,
  canvas_height bigint not null default 1080,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (event_id, user_id)
);

create table public.player_tracks (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text not null,
  video_id text,
  label text not null,
  color text not null default '#22d3ee',
  frames jsonb not null default '[]',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.user_playlists (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text, -- null: clips of any match
  name text not null default 'New Playlist',
  clips jsonb not null default '[]',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.user_preferences (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null unique default auth.uid() references auth.users on delete cascade,
  theme text not null default 'dark',
  language text not null default 'en',
  playback_speed double precision not null default 1,
  auto_save boolean not null default true,
  show_notifications boolean not null default true,
  extra jsonb not null default '{}',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.user_tag_panels (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  sport text not null default 'football',
  panels jsonb not null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (user_id, sport)
);

-- The path of the video file is missing on purpose: it never leaves the machine.
create table public.match_videos (
  id text primary key default gen_random_uuid()::text,
  user_id uuid not null default auth.uid() references auth.users on delete cascade,
  match_id text not null,
  label text not null default 'Video',
  file_name text,
  file_size bigint,
  duration double precision,
  signature text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create index on public.matches (project_id);
create index on public.players (match_id);
create index on public.match_events (match_id);
create index on public.event_drawings (match_id);
create index on public.player_tracks (match_id);
create index on public.match_videos (match_id);

-- Other computers ask for "rows changed since the newest one I have". That misses a row whose
-- transaction was stamped earlier but ended later than that newest one. So the writes of one account
-- take turns. A trigger for the statement, not for the row: the lock comes before any row lock, and
-- two writers cannot wait for each other.
create function private.take_turns() returns trigger
language plpgsql set search_path = '' as $$
begin
  perform pg_catalog.pg_advisory_xact_lock(pg_catalog.hashtextextended(auth.uid()::text, 0));
  return null;
end
$$;

-- Desktops may send a JSON column as the text that their store holds: a string instead of a list.
create function private.unwrap_json() returns trigger
language plpgsql set search_path = '' as $$
declare
  json_column text := tg_argv[0];
begin
  return jsonb_populate_record(
    new, jsonb_build_object(json_column, (to_jsonb(new) ->> json_column)::jsonb)
  );
exception when invalid_text_representation then
  return new; -- no JSON inside: it stays the text that it is
end
$$;

do $$
declare
  synced record;
begin
  for synced in
    select * from (values
      ('projects', null), ('teams', null), ('team_players', null), ('matches', null), ('players', null),
      ('match_events', 'sub_tags'), ('event_drawings', 'elements'), ('player_tracks', 'frames'),
      ('user_playlists', 'clips'), ('user_preferences', 'extra'), ('user_tag_panels', 'panels'),
      ('match_videos', null)
    ) as t (name, json_column)
  loop
    execute format('create index on public.%I (user_id, updated_at)', synced.name);
    execute format('create trigger take_turns before insert or update on public.%I
      for each statement execute function private.take_turns()', synced.name);
    execute format('create trigger stamp_row before insert or update on public.%I
      for each row execute function private.stamp_row()', synced.name);
    if synced.json_column is not null then
      execute format('create trigger unwrap_json before insert or update on public.%I
        for each row when (jsonb_typeof(new.%I) = ''string'')
        execute function private.unwrap_json(%L)', synced.name, synced.json_column, synced.json_column);
    end if;

    execute format('alter table public.%I enable row level security', synced.name);
    execute format('create policy owner on public.%I to authenticated
      using (user_id = (select auth.uid())) with check (user_id = (select auth.uid()))', synced.name);
    execute format('create policy not_suspended on public.%I as restrictive to authenticated
      using (not (select private.is_suspended()))', synced.name);
    execute format('revoke all on public.%I from anon, authenticated', synced.name);
    execute format('grant select, insert, update, delete on public.%I to authenticated', synced.name);
  end loop;
end
$$;

-- A match takes along what hangs on it. Others may have planted rows with its id: those are not its own.
-- A project leaves its matches, as the local store does.
create function private.delete_match_contents() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  delete from public.players where match_id = old.id and user_id = old.user_id;
  delete from public.match_events where match_id = old.id and user_id = old.user_id;
  delete from public.event_drawings where match_id = old.id and user_id = old.user_id;
  delete from public.player_tracks where match_id = old.id and user_id = old.user_id;
  delete from public.match_videos where match_id = old.id and user_id = old.user_id;
  delete from public.user_playlists where match_id = old.id and user_id = old.user_id;
  return null;
end
$$;
create trigger delete_match_contents after delete on public.matches
  for each row execute function private.delete_match_contents();

revoke execute on function private.take_turns(), private.unwrap_json(), private.delete_match_contents()
  from public;
