-- Followers count minutes as the analyst does, who knows the videos of the match: in which order they come, and how long they
-- are. The files stay where they are.

create or replace function public.shared_match_context(p_match_id text) returns json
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
    'videos', coalesce((
      select json_agg(json_build_object('id', id, 'duration', duration) order by created_at, id)
      from public.match_videos where match_id = game.id and user_id = game.user_id
    ), '[]'),
    'role', (select role from public.match_shares where id = shares[1]),
    'owner_email', (select email from auth.users where id = game.user_id),
    'project_name', (select name from public.projects where id = game.project_id and user_id = game.user_id)
  );
end
$$;
