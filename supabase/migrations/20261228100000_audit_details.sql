-- Entries of the audit log say what a setting of the platform has become, not only which one was changed.

create or replace function private.record_app_config() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  is_on jsonb := coalesce(new.value -> 'enabled', 'false');
begin
  perform private.record_action('set_app_config', null, jsonb_build_object('key', new.key) ||
    -- Who only changed its text has switched nothing.
    case when is_on <> coalesce(old.value -> 'enabled', 'false') then jsonb_build_object('enabled', is_on)
      else '{}' end);
  return null;
end
$$;

-- The settings, and beside them the lists of boards, of which only the name is noted.
create function private.default_settings(p_defaults public.app_defaults) returns jsonb
language sql immutable set search_path = '' as $$
  select to_jsonb(p_defaults) - array['extra', 'updated_at', 'updated_by'] ||
    case when jsonb_typeof(p_defaults.extra) = 'object' then p_defaults.extra else '{}' end
$$;

create or replace function private.record_app_defaults() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  changed jsonb := (
    select coalesce(jsonb_object_agg(key, case when to_jsonb(new) ? key then value else 'true' end), '{}')
    from jsonb_each(private.default_settings(new))
    where value is distinct from private.default_settings(old) -> key
  );
begin
  -- An account that is deleted only takes its name off the row.
  if changed <> '{}' or new.updated_by is not null then
    perform private.record_action('set_app_defaults', null, jsonb_build_object('changed', changed));
  end if;
  return null;
end
$$;
