import { QueryClient } from '@tanstack/react-query';
import { onAnnounced } from '../core/page/windowEvents';

export const queryClient = new QueryClient({
  // The local store answers without a network; a question about the backend fails by itself.
  defaultOptions: { queries: { networkMode: 'always', retry: false } },
});

onAnnounced('zv-data-pulled', () => void queryClient.invalidateQueries());
