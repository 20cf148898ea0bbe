import { usePreferences } from '../stores/preferences';

/** Tells whether companions should use the user's ChatGPT plan. */
export const useIsChatgptChosen = (): boolean =>
  usePreferences(
    ({ ai_backend_kind, provider }) => ai_backend_kind === 'local' && provider === 'chatgpt',
  );
