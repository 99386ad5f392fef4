-- A result can be that of half-time: lists show the goals that were tagged live as soon as they are more.
create or replace function private.match_summary(p_match public.matches) returns jsonb
language sql stable security definer set search_path = '' as $$
  select jsonb_build_object(
    'id', p_match.id, 'home_team_name', p_match.home_team_name, 'away_team_name', p_match.away_team_name,
    'home_score', case when home_goals + away_goals > entered_goals then home_goals else p_match.home_score end,
    'away_score', case when home_goals + away_goals > entered_goals then away_goals else p_match.away_score end,
    'is_result_unknown', entered_goals = 0 and home_goals + away_goals = 0 and has_goals,
    'competition', p_match.competition, 'match_date', p_match.match_date, 'sport', p_match.sport,
    'last_event_at', last_event_at
  )
  from (
    select p_match.home_score + p_match.away_score as entered_goals,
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
