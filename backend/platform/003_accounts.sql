-- What functions that make accounts write in a hosted project. Its account service reads the token columns as text
-- and fails on null, though the columns allow it.
alter table auth.users
  add column instance_id uuid,
  add column confirmation_token text,
  add column recovery_token text,
  add column email_change_token_new text,
  add column email_change text;

create table auth.identities (
  id uuid primary key default gen_random_uuid(),
  provider_id text not null,
  user_id uuid not null references auth.users on delete cascade,
  identity_data jsonb not null,
  provider text not null,
  last_sign_in_at timestamptz,
  created_at timestamptz,
  updated_at timestamptz,
  unique (provider_id, provider)
);
