import { QueryClient } from '@tanstack/react-query';
import { DATA_PULLED_EVENT } from '../core/data/backgroundSync';

export const queryClient = new QueryClient({
  // The local store answers without a network; a question about the backend fails by itself.
  defaultOptions: { queries: { networkMode: 'always', retry: false } },
});

window.addEventListener(DATA_PULLED_EVENT, () => void queryClient.invalidateQueries());
