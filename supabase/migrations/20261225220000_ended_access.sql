-- Changes are told only to those who may read the row. So nobody tells a viewer of a match that his access was removed:
-- that row and the match are gone for him. This one stays his, and changes each time a share of his ends.

create table public.ended_access (
  id uuid primary key references auth.users on delete cascade, -- of the viewer
  ended_at timestamptz not null
);
alter table public.ended_access enable row level security;
create policy viewer on public.ended_access for select to authenticated using (id = (select auth.uid()));
revoke all on public.ended_access from anon, authenticated;
grant select on public.ended_access to authenticated;

create function private.note_ended_access() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  -- The viewer's account may be the one that is being deleted.
  insert into public.ended_access select id, clock_timestamp() from auth.users where id = old.viewer_id
    on conflict (id) do update set ended_at = excluded.ended_at;
  return null;
end
$$;
revoke execute on function private.note_ended_access() from public;
create trigger note_ended_access after delete on public.match_shares
  for each row execute function private.note_ended_access();

alter publication supabase_realtime add table public.ended_access;
