-- Live sharing: the owner of a match or a project lets two people follow it, and sends them clips.
--
-- Only the owner reads the rows of these tables. Whoever follows a match goes through the functions, which are
-- `security definer`: no row rule stops a suspended caller there, so each of them refuses him itself.

create table public.match_shares (
  id uuid primary key default gen_random_uuid(),
  owner_id uuid not null references auth.users on delete cascade,
  match_id text,
  project_id text,
  viewer_email text not null,
  viewer_id uuid references auth.users on delete set null,
  role text not null check (role in ('coach', 'analyst')),
  last_seen_at timestamptz,
  created_at timestamptz not null default clock_timestamp(),
  check (num_nonnulls(match_id, project_id) = 1)
);
create unique index on public.match_shares (owner_id, match_id, viewer_email) where match_id is not null;
create unique index on public.match_shares (owner_id, project_id, viewer_email) where project_id is not null;
create index on public.match_shares (viewer_email);

create table public.shared_clips (
  id uuid primary key default gen_random_uuid(),
  owner_id uuid not null references auth.users on delete cascade,
  match_id text not null,
  event_id text,
  label text not null,
  start_seconds double precision not null,
  end_seconds double precision not null,
  storage_path text not null unique,
  mime text,
  size_bytes bigint,
  audience text not null default 'coach',
  created_at timestamptz not null default clock_timestamp()
);
create index on public.shared_clips (owner_id, match_id);


-- Who may see what

create function private.require_active() returns void
language plpgsql stable security definer set search_path = '' as $$
begin
  if auth.uid() is null then
    raise exception 'Sign in required' using errcode = '42501';
  end if;
  if private.is_suspended() then
    raise exception 'This account is suspended' using errcode = '42501';
  end if;
end
$$;

-- What others share with the caller. An address counts once he has shown that it is his.
create function private.shares_for_me() returns setof public.match_shares
language sql stable security definer set search_path = '' as $$
  select match_shares.* from public.match_shares
  join auth.users on users.id = auth.uid()
    and users.email_confirmed_at is not null and lower(users.email) = viewer_email
  where not private.is_suspended()
$$;

-- With their owner: anyone can write an event with a foreign match's id, and nobody else may see that one.
create function private.viewable_matches() returns table (match_id text, user_id uuid)
language sql stable security definer set search_path = '' as $$
  select matches.id, matches.user_id from private.shares_for_me() as share
  join public.matches on matches.user_id = share.owner_id and matches.id = share.match_id
  union
  select matches.id, matches.user_id from private.shares_for_me() as share
  join public.matches on matches.user_id = share.owner_id and matches.project_id = share.project_id
$$;

create function private.offered_clip_paths() returns setof text
language sql stable security definer set search_path = '' as $$
  select storage_path from public.shared_clips
  where (match_id, owner_id) in (select * from private.viewable_matches())
$$;

create policy shared_with_me on public.matches for select to authenticated
  using ((id, user_id) in (select * from private.viewable_matches()));
create policy shared_with_me on public.players for select to authenticated
  using ((match_id, user_id) in (select * from private.viewable_matches()));
create policy shared_with_me on public.match_events for select to authenticated
  using ((match_id, user_id) in (select * from private.viewable_matches()));

alter table public.match_shares enable row level security;
alter table public.shared_clips enable row level security;
create policy owner on public.match_shares for select to authenticated
  using (owner_id = (select auth.uid()) and not (select private.is_suspended()));
create policy owner on public.shared_clips for select to authenticated
  using (owner_id = (select auth.uid()) and not (select private.is_suspended()));
revoke all on public.match_shares, public.shared_clips from anon, authenticated;
grant select on public.match_shares, public.shared_clips to authenticated;


-- Shares

create function public.share_create(p_project_id text, p_match_id text, p_email text, p_role text) returns json
language plpgsql security definer set search_path = '' as $$
declare
  me uuid := auth.uid();
  address text := lower(trim(p_email));
  created public.match_shares;
begin
  perform private.require_active();
  if num_nonnulls(p_match_id, p_project_id) <> 1 then
    raise exception 'Either a match or a project can be shared';
  end if;
  if address is null or length(address) > 320 or address !~ '^[^\s@]+@[^\s@]+\.[^\s@]+$' then
    raise exception 'invalid_email';
  end if;
  if exists (select from auth.users where id = me and lower(email) = address) then
    raise exception 'share_self';
  end if;
  -- The lock lets two calls at once count one after the other.
  if p_match_id is not null then
    perform from public.matches where id = p_match_id and user_id = me for update;
  else
    perform from public.projects where id = p_project_id and user_id = me for update;
  end if;
  if not found then
    raise exception 'not_synced';
  end if;

  update public.match_shares set role = p_role
    where owner_id = me and viewer_email = address
      and (match_id = p_match_id or project_id = p_project_id)
    returning * into created;
  if not found then
    if (
      select count(*) >= 2 from public.match_shares
      where owner_id = me and (match_id = p_match_id or project_id = p_project_id)
    ) then
      raise exception 'share_limit';
    end if;
    insert into public.match_shares (owner_id, match_id, project_id, viewer_email, role)
      values (me, p_match_id, p_project_id, address, p_role)
      returning * into created;
  end if;
  return to_json(created);
end
$$;

create function public.share_revoke(p_share_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_active();
  delete from public.match_shares where id = p_share_id and owner_id = auth.uid();
end
$$;

-- The time of the latest event is the time it was tagged: later corrections do not make a match live again.
create function private.match_summary(p_match public.matches) returns jsonb
language sql stable security definer set search_path = '' as $$
  select jsonb_build_object(
    'id', p_match.id, 'home_team_name', p_match.home_team_name, 'away_team_name', p_match.away_team_name,
    'home_score', p_match.home_score, 'away_score', p_match.away_score, 'competition', p_match.competition,
    'match_date', p_match.match_date, 'sport', p_match.sport,
    'last_event_at', (
      select max(least(created_at, updated_at)) from public.match_events
      where match_id = p_match.id and user_id = p_match.user_id
    )
  )
$$;

create function public.shared_with_me() returns json
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_active();
  update public.match_shares set viewer_id = auth.uid()
    where viewer_id is distinct from auth.uid() and id in (select id from private.shares_for_me());
  return (
    select coalesce(json_agg(entry order by shared_at desc), '[]') from (
      select share.created_at as shared_at, jsonb_build_object(
        'id', share.id, 'owner_name', nullif(trim(display_name), ''), 'owner_email', users.email, 'role', share.role,
        'project_name', projects.name
      ) || case when share.match_id is not null
        then jsonb_build_object('match', private.match_summary(matches))
        else jsonb_build_object('project_id', share.project_id, 'matches', (
          select coalesce(jsonb_agg(summary order by summary ->> 'last_event_at' desc nulls last, made_at desc), '[]')
          from (
            select private.match_summary(game) as summary, game.created_at as made_at from public.matches as game
            where game.project_id = share.project_id and game.user_id = share.owner_id
          ) as summaries
        ))
      end as entry
      from private.shares_for_me() as share
      join auth.users on users.id = share.owner_id
      left join public.profiles on profiles.user_id = share.owner_id
      left join public.matches on matches.id = share.match_id and matches.user_id = share.owner_id
      left join public.projects on projects.id = coalesce(share.project_id, matches.project_id)
        and projects.user_id = share.owner_id
      where matches.id is not null or (share.project_id is not null and projects.id is not null)
    ) as entries
  );
end
$$;

create function public.shared_match_context(p_match_id text) returns json
language plpgsql security definer set search_path = '' as $$
declare
  game public.matches;
  shares uuid[];
begin
  perform private.require_active();
  select * into game from public.matches where id = p_match_id;
  -- What was shared for this match counts before what was shared for the project.
  shares := array(
    select id from private.shares_for_me()
    where owner_id = game.user_id and (match_id = game.id or project_id = game.project_id)
    order by match_id nulls last
  );
  if game.id is null or (game.user_id <> auth.uid() and cardinality(shares) = 0) then
    raise exception 'Not shared with you';
  end if;
  update public.match_shares set viewer_id = auth.uid(), last_seen_at = clock_timestamp() where id = any (shares);
  return json_build_object(
    'panels', coalesce((
      select panels from public.user_tag_panels
      where user_id = game.user_id and sport = game.sport and jsonb_typeof(panels) = 'array'
    ), '[]'),
    'role', (select role from public.match_shares where id = shares[1]),
    'owner_email', (select email from auth.users where id = game.user_id),
    'project_name', (select name from public.projects where id = game.project_id and user_id = game.user_id)
  );
end
$$;


-- Clips

create function public.share_clip_create(
  p_match_id text, p_event_id text, p_label text, p_start double precision, p_end double precision,
  p_storage_path text, p_mime text, p_size bigint, p_audience text default 'coach'
) returns json
language plpgsql security definer set search_path = '' as $$
declare
  created public.shared_clips;
begin
  perform private.require_active();
  -- Of one's own matches only, or the clips of strangers would reach the coach.
  if not exists (select from public.matches where id = p_match_id and user_id = auth.uid()) then
    raise exception 'not_synced';
  end if;
  if not starts_with(p_storage_path, auth.uid() || '/' || p_match_id || '/') then
    raise exception 'The file lies in a foreign folder' using errcode = '42501';
  end if;
  insert into public.shared_clips
      (owner_id, match_id, event_id, label, start_seconds, end_seconds, storage_path, mime, size_bytes, audience)
    values (auth.uid(), p_match_id, p_event_id, p_label, p_start, p_end, p_storage_path, p_mime, p_size, p_audience)
    returning * into created;
  return to_json(created);
end
$$;

create function public.share_clip_list(p_match_id text) returns json
language plpgsql stable security definer set search_path = '' as $$
declare
  holder uuid;
begin
  perform private.require_active();
  select user_id into holder from public.matches where id = p_match_id;
  if holder is distinct from auth.uid()
    and not exists (select from private.viewable_matches() where match_id = p_match_id) then
    raise exception 'Not shared with you';
  end if;
  return (
    select coalesce(json_agg(clip order by created_at desc), '[]') from public.shared_clips as clip
    where match_id = p_match_id and owner_id = holder
  );
end
$$;

create function public.share_clip_revoke(p_clip_id uuid) returns void
language plpgsql security definer set search_path = '' as $$
begin
  perform private.require_active();
  delete from public.shared_clips where id = p_clip_id and owner_id = auth.uid();
  if not found then
    raise exception 'Only the owner can remove a clip' using errcode = '42501';
  end if;
end
$$;


-- What was shared goes with its match or project. Not in `delete_match_contents`, which users call with their own
-- rights: they have none to delete these rows.

create function private.end_match_sharing() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  delete from public.match_shares where match_id = old.id and owner_id = old.user_id;
  delete from public.shared_clips where match_id = old.id and owner_id = old.user_id;
  return null;
end
$$;
create trigger end_sharing after delete on public.matches
  for each row execute function private.end_match_sharing();

create function private.end_project_sharing() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  delete from public.match_shares where project_id = old.id and owner_id = old.user_id;
  return null;
end
$$;
create trigger end_sharing after delete on public.projects
  for each row execute function private.end_project_sharing();


-- Files. Paths are <owner>/<match>/<name>; nothing but videos, because a page would run with its reader's session.

insert into storage.buckets (id, name, public, allowed_mime_types)
  values ('shared-clips', 'shared-clips', false, array['video/*']);

create policy shared_clips_upload on storage.objects for insert to authenticated with check (
  bucket_id = 'shared-clips'
  and (storage.foldername(name))[1] = (select auth.uid())::text
  and exists (
    select from public.matches where id = (storage.foldername(objects.name))[2] and user_id = (select auth.uid())
  )
);
create policy shared_clips_read on storage.objects for select to authenticated using (
  bucket_id = 'shared-clips' and not (select private.is_suspended())
  and ((storage.foldername(name))[1] = (select auth.uid())::text or name in (select private.offered_clip_paths()))
);
create policy shared_clips_delete on storage.objects for delete to authenticated using (
  bucket_id = 'shared-clips' and not (select private.is_suspended())
  and (storage.foldername(name))[1] = (select auth.uid())::text
);


-- Changes as they happen
alter publication supabase_realtime add table public.matches, public.match_events;


revoke execute on function private.require_active(), private.shares_for_me(), private.viewable_matches(),
  private.offered_clip_paths(), private.match_summary(public.matches), private.end_match_sharing(),
  private.end_project_sharing() from public;
grant execute on function private.viewable_matches(), private.offered_clip_paths() to authenticated;

revoke execute on function public.share_create(text, text, text, text), public.share_revoke(uuid),
  public.shared_with_me(), public.shared_match_context(text),
  public.share_clip_create(text, text, text, double precision, double precision, text, text, bigint, text),
  public.share_clip_list(text), public.share_clip_revoke(uuid) from public, anon;
grant execute on function public.share_create(text, text, text, text), public.share_revoke(uuid),
  public.shared_with_me(), public.shared_match_context(text),
  public.share_clip_create(text, text, text, double precision, double precision, text, text, bigint, text),
  public.share_clip_list(text), public.share_clip_revoke(uuid) to authenticated;
