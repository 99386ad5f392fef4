-- What the platform's operators set for every running copy: texts, maintenance, announcement, features.

create table public.app_config (
  key text primary key,
  value jsonb not null
);

alter table public.app_config enable row level security;
create policy everyone on public.app_config for select to anon, authenticated using (true);
revoke all on public.app_config from anon, authenticated;
grant select on public.app_config to anon, authenticated;

create function public.admin_set_app_config(p_key text, p_value jsonb) returns void
language plpgsql security definer set search_path = '' as $$
begin
  if not private.is_full_admin() then
    raise exception 'Only a full admin can change the platform settings';
  end if;
  if p_key is null or p_key not in ('ui_texts', 'maintenance', 'announcement', 'features') then
    raise exception 'unknown config key: %', left(p_key, 60);
  end if;
  insert into public.app_config (key, value) values (p_key, coalesce(p_value, 'null'))
  on conflict (key) do update set value = excluded.value;
end
$$;
revoke execute on function public.admin_set_app_config(text, jsonb) from public, anon;
grant execute on function public.admin_set_app_config(text, jsonb) to authenticated;
