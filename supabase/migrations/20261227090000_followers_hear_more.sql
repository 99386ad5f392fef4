-- Followers hear at once of what no row can tell them: an event that was taken back is gone for them, and clips they read
-- through a function. The note of their ended access says "ask again", whatever it was that ended or began.

create function private.tell_followers(p_match_id text, p_owner uuid) returns void
language sql security definer set search_path = '' as $$
  -- Of a match that is being deleted they hear by its own note.
  insert into public.ended_access
    select distinct on (users.id) users.id, clock_timestamp() from public.matches
    join public.match_shares on owner_id = matches.user_id
      and (match_id = matches.id or match_shares.project_id = matches.project_id)
    join auth.users on users.id = viewer_id
    where matches.id = p_match_id and matches.user_id = p_owner
    order by users.id
    on conflict (id) do update set ended_at = excluded.ended_at
$$;

create function private.tell_of_deleted_events() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  perform private.tell_followers(match_id, user_id) from (select distinct match_id, user_id from gone) as matches;
  return null;
end
$$;
create trigger tell_followers after delete on public.match_events referencing old table as gone
  for each statement execute function private.tell_of_deleted_events();

create function private.tell_of_clip() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  clip public.shared_clips := coalesce(new, old);
begin
  perform private.tell_followers(clip.match_id, clip.owner_id);
  return null;
end
$$;
create trigger tell_followers after insert or delete on public.shared_clips
  for each row execute function private.tell_of_clip();

revoke execute on function private.tell_followers(text, uuid), private.tell_of_deleted_events(), private.tell_of_clip()
  from public;


-- Lists show how a handball match stands that is tagged live: while nobody has entered its result, the tagged goals count.
create or replace function private.match_summary(p_match public.matches) returns jsonb
language sql stable security definer set search_path = '' as $$
  select jsonb_build_object(
    'id', p_match.id, 'home_team_name', p_match.home_team_name, 'away_team_name', p_match.away_team_name,
    'home_score', case when has_result then p_match.home_score else home_goals end,
    'away_score', case when has_result then p_match.away_score else away_goals end,
    'competition', p_match.competition, 'match_date', p_match.match_date, 'sport', p_match.sport,
    'last_event_at', last_event_at
  )
  from (
    select p_match.home_score <> 0 or p_match.away_score <> 0 as has_result,
      count(*) filter (where event_type = 'hb-live-goal' and team <> 'away') as home_goals,
      count(*) filter (where event_type = 'hb-live-goal' and team = 'away') as away_goals,
      -- The time it was tagged: later corrections do not make a match live again.
      max(least(created_at, updated_at)) as last_event_at
    from public.match_events where match_id = p_match.id and user_id = p_match.user_id
  ) as events
$$;
