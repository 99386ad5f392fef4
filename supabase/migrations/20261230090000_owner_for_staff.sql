-- The console marks the owner's account, and offers nothing there that the functions refuse. Only staff learns whose it is.

create function public.admin_owner_email() returns text
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_staff();
  return (select nullif(trim(value), '') from private.settings where name = 'owner_email');
end
$$;

revoke execute on function public.admin_owner_email() from public, anon;
grant execute on function public.admin_owner_email() to authenticated;
