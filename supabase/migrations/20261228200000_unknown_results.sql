-- Lists say when a match has goals and no result: 0–0 would be wrong, and tags of several boards can't be added up.
create or replace function private.match_summary(p_match public.matches) returns jsonb
language sql stable security definer set search_path = '' as $$
  select jsonb_build_object(
    'id', p_match.id, 'home_team_name', p_match.home_team_name, 'away_team_name', p_match.away_team_name,
    'home_score', case when has_result then p_match.home_score else home_goals end,
    'away_score', case when has_result then p_match.away_score else away_goals end,
    'is_result_unknown', not has_result and home_goals + away_goals = 0 and has_goals,
    'competition', p_match.competition, 'match_date', p_match.match_date, 'sport', p_match.sport,
    'last_event_at', last_event_at
  )
  from (
    select p_match.home_score <> 0 or p_match.away_score <> 0 as has_result,
      -- A handball match that is tagged live has one tag for each goal.
      count(*) filter (where event_type = 'hb-live-goal' and team <> 'away') as home_goals,
      count(*) filter (where event_type = 'hb-live-goal' and team = 'away') as away_goals,
      coalesce(bool_or(sub_tags @> '[{"value": "Goal"}]' or event_type in (
        'goal-for', 'goal-against', 'phase-goal', 'gk-conceded-goal', 'hb-goal', 'hb-gk-conceded'
      )), false) as has_goals,
      -- The time it was tagged: later corrections do not make a match live again.
      max(least(created_at, updated_at)) as last_event_at
    from public.match_events where match_id = p_match.id and user_id = p_match.user_id
  ) as events
$$;
