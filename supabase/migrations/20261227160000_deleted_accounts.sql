-- An account that was deleted keeps its access token for up to an hour. Until then it counts as suspended.

create or replace function private.is_suspended() returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from public.account_status where user_id = auth.uid() and suspended)
    or (auth.uid() is not null and not exists (select from auth.users where id = auth.uid()))
$$;

create function public.account_exists() returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from auth.users where id = auth.uid())
$$;
revoke execute on function public.account_exists() from public, anon;
grant execute on function public.account_exists() to authenticated;
