-- Accounts: profiles, roles, staff levels, suspension, and the test for throw-away e-mail addresses.
--
-- The first administrator of a hosted project is made by its operator, in the SQL editor:
--   insert into public.user_roles (user_id, role)
--   select id, 'admin' from auth.users where email = '<address>';

-- Helpers that no client may call by name: only `public` is open to the REST interface.
create schema private;
grant usage on schema private to anon, authenticated;

create table public.profiles (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null unique default auth.uid() references auth.users on delete cascade,
  display_name text,
  avatar_url text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);

create table public.user_roles (
  user_id uuid not null references auth.users on delete cascade,
  role text not null,
  primary key (user_id, role)
);

-- Sales and support staff hold the role "admin" too, so that role alone must never allow a write.
-- Staff without a row here have every right.
create table public.staff_levels (
  user_id uuid primary key references auth.users on delete cascade,
  level text not null check (level in ('full', 'sales', 'support'))
);

create table public.account_status (
  user_id uuid primary key references auth.users on delete cascade,
  suspended boolean not null default false,
  suspend_reason text
);

-- The best-known ones. The long list that lies beside the UI can take their place:
--   truncate public.disposable_domains;
--   \copy public.disposable_domains from 'disposable-email-domains.txt'
create table public.disposable_domains (domain text primary key);
insert into public.disposable_domains values
  ('10minutemail.com'), ('10minutemail.net'), ('33mail.com'), ('anonaddy.me'), ('armyspy.com'),
  ('burnermail.io'), ('byom.de'), ('cuvox.de'), ('dayrep.com'), ('deadaddress.com'), ('discard.email'),
  ('discardmail.com'), ('dispostable.com'), ('dropmail.me'), ('einrot.com'), ('emailfake.com'),
  ('fakeinbox.com'), ('fakemailgenerator.com'), ('fleckens.hu'), ('getairmail.com'), ('getnada.com'),
  ('grr.la'), ('guerrillamail.biz'), ('guerrillamail.com'), ('guerrillamail.info'), ('guerrillamail.net'),
  ('guerrillamail.org'), ('guerrillamailblock.com'), ('gustr.com'), ('harakirimail.com'),
  ('inboxbear.com'), ('inboxkitten.com'), ('incognitomail.org'), ('jetable.org'), ('jourrapide.com'),
  ('mail-temp.com'), ('mailcatch.com'), ('maildrop.cc'), ('mailexpire.com'), ('mailinator.com'),
  ('mailinator.net'), ('mailnesia.com'), ('mailnull.com'), ('mailpoof.com'), ('mailsac.com'),
  ('mintemail.com'), ('moakt.com'), ('mohmal.com'), ('mytemp.email'), ('mytrashmail.com'), ('nada.email'),
  ('pokemail.net'), ('rhyta.com'), ('sharklasers.com'), ('sogetthis.com'), ('spam4.me'), ('spambog.com'),
  ('spamex.com'), ('spamgourmet.com'), ('spamhole.com'), ('superrito.com'), ('teleworm.us'),
  ('temp-mail.org'), ('tempail.com'), ('tempinbox.com'), ('tempr.email'), ('throwawaymail.com'),
  ('tmail.ws'), ('tmpmail.net'), ('tmpmail.org'), ('trash-mail.com'), ('trashmail.com'), ('trashmail.net'),
  ('wegwerfmail.de'), ('yopmail.com'), ('yopmail.net');

-- Suspension does not end an access token at once; the row rules that call this do.
create function private.is_suspended() returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from public.account_status where user_id = auth.uid() and suspended)
$$;

create function private.is_staff() returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (select from public.user_roles where user_id = auth.uid() and role = 'admin')
    and not private.is_suspended()
$$;

create function private.is_full_admin() returns boolean
language sql stable security definer set search_path = '' as $$
  select private.is_staff()
    and not exists (select from public.staff_levels where user_id = auth.uid() and level <> 'full')
$$;

create function public.email_is_disposable(p_email text) returns boolean
language sql stable security definer set search_path = '' as $$
  select exists (
    select from public.disposable_domains
    where domain = substring(lower(trim(p_email)) from '@([^@]*)$')
  )
$$;

-- The server's clock stamps every change. Milliseconds, because clients keep no finer time: with
-- microseconds the newest row would look newer than a client's own record of it, for ever.
create function private.stamp_row() returns trigger
language plpgsql set search_path = '' as $$
begin
  new.updated_at := date_trunc('milliseconds', clock_timestamp());
  new.created_at := coalesce(new.created_at, new.updated_at);
  return new;
end
$$;
create trigger stamp_row before insert or update on public.profiles
  for each row execute function private.stamp_row();

alter table public.profiles enable row level security;
alter table public.user_roles enable row level security;
alter table public.staff_levels enable row level security;
alter table public.account_status enable row level security;
alter table public.disposable_domains enable row level security;

create policy owner on public.profiles to authenticated
  using (user_id = (select auth.uid())) with check (user_id = (select auth.uid()));
create policy not_suspended on public.profiles as restrictive to authenticated
  using (not (select private.is_suspended()));
create policy own_rows on public.user_roles for select to authenticated
  using (user_id = (select auth.uid()));
create policy own_row on public.account_status for select to authenticated
  using (user_id = (select auth.uid()));

revoke all on public.profiles, public.user_roles, public.staff_levels, public.account_status,
  public.disposable_domains from anon, authenticated;
grant select, insert, update, delete on public.profiles to authenticated;
grant select on public.user_roles, public.account_status to authenticated;

revoke execute on all functions in schema private from public;
grant execute on function private.is_suspended(), private.is_staff(), private.is_full_admin() to authenticated;
revoke execute on function public.email_is_disposable(text) from public;
grant execute on function public.email_is_disposable(text) to anon, authenticated;
