-- "Shared with you" asks for the latest event of each match. With an index on the match alone, a large table makes the
-- planner join it with that of the owner's events: seconds for a hundred matches.
create index on public.match_events (match_id, user_id);
drop index public.match_events_match_id_idx;
