-- The settings and tag boards that new accounts begin with: one row, kept by full admins.

create table public.app_defaults (
  singleton boolean primary key default true check (singleton),
  language text not null default 'en',
  theme text not null default 'dark',
  playback_speed double precision not null default 1,
  auto_save boolean not null default true,
  show_notifications boolean not null default true,
  extra jsonb not null default '{}', -- tagPanels (football), tagPanelsHandball
  updated_by uuid references auth.users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
insert into public.app_defaults default values;

create trigger stamp_row before insert or update on public.app_defaults
  for each row execute function private.stamp_row();
create trigger unwrap_json before insert or update on public.app_defaults
  for each row when (jsonb_typeof(new.extra) = 'string') execute function private.unwrap_json('extra');

alter table public.app_defaults enable row level security;
create policy everyone on public.app_defaults for select to anon, authenticated using (true);
create policy full_admin on public.app_defaults for update to authenticated
  using ((select private.is_full_admin()));
revoke all on public.app_defaults from anon, authenticated;
grant select on public.app_defaults to anon, authenticated;
grant update on public.app_defaults to authenticated;

-- The default boards of a sport, or null without any. Older consoles stored the list as JSON text.
create function private.default_panels(p_sport text) returns jsonb
language plpgsql stable security definer set search_path = '' as $$
declare
  panels jsonb;
begin
  select extra -> case p_sport when 'handball' then 'tagPanelsHandball' else 'tagPanels' end
    into panels from public.app_defaults;
  if jsonb_typeof(panels) = 'string' then
    panels := (panels #>> '{}')::jsonb;
  end if;
  return case when jsonb_typeof(panels) = 'array' and panels <> '[]' then panels end;
exception when invalid_text_representation then
  return null;
end
$$;

-- Gives the default boards to accounts that have none of that sport; boards that a user has stay.
create function public.apply_app_defaults_to_all_users() returns bigint
language plpgsql security definer set search_path = '' as $$
declare
  updated_accounts bigint;
begin
  if not private.is_full_admin() then
    raise exception 'Only a full admin can apply the defaults';
  end if;
  with given as (
    insert into public.user_tag_panels (user_id, sport, panels)
    select u.id, d.sport, d.panels
    from auth.users u,
      (select sport, private.default_panels(sport) as panels
        from unnest(array['football', 'handball']) as sport) d
    where d.panels is not null
    on conflict (user_id, sport) do update set panels = excluded.panels
      where user_tag_panels.panels = '[]'
    returning user_id
  )
  select count(distinct user_id) into updated_accounts from given;
  return updated_accounts;
end
$$;

-- Replaces the football boards of every account by the default ones: the console's own, confirmed step.
create function public.push_football_panels() returns jsonb
language plpgsql security definer set search_path = '' as $$
declare
  boards jsonb := private.default_panels('football');
  written bigint;
begin
  if not private.is_full_admin() then
    raise exception 'Only a full admin can push tag boards' using errcode = '42501';
  end if;
  if boards is null then
    raise exception 'There are no default football boards to push';
  end if;
  insert into public.user_tag_panels (user_id, sport, panels)
  select id, 'football', boards from auth.users
  on conflict (user_id, sport) do update set panels = excluded.panels;
  get diagnostics written = row_count;
  return jsonb_build_object(
    'upserted', written,
    'order', (select jsonb_agg(board ->> 'name') from jsonb_array_elements(boards) as board),
    'source', 'app_defaults'
  );
end
$$;

revoke execute on function private.default_panels(text) from public;
revoke execute on function public.apply_app_defaults_to_all_users(), public.push_football_panels()
  from public, anon;
grant execute on function public.apply_app_defaults_to_all_users(), public.push_football_panels()
  to authenticated;
