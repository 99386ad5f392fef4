-- No SQL may delete the files of a hosted project, so they outlive their clips: those of deleted matches, of moved
-- projects and of uploads that were cut short. The page of their owner asks for them here, and removes them.
create function public.share_unused_files() returns json
language plpgsql stable security definer set search_path = '' as $$
begin
  perform private.require_active();
  return (
    select coalesce(json_agg(path), '[]') from (
      select name as path from storage.objects
      where bucket_id = 'shared-clips' and starts_with(name, auth.uid() || '/')
        -- A clip gets its row after its file.
        and created_at < now() - interval '1 hour'
        and not exists (select from public.shared_clips where storage_path = objects.name)
      limit 1000
    ) as files
  );
end
$$;

revoke execute on function public.share_unused_files() from public, anon;
grant execute on function public.share_unused_files() to authenticated;
