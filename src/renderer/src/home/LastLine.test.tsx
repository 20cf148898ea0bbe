// @vitest-environment happy-dom

import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useLangStore } from '../i18n/lang';
import { LastLine } from './LastLine';

vi.mock('../link/kez', () => import('../link/testKez'));

test('the last shared activity is shown in the current language', async () => {
  await useLangStore.getState().setLang('it');
  const { container } = render(
    <LastLine
      characterId="mira"
      name="Mira"
      preview={{
        role: 'system',
        text: 'You and Mira played Draw! for 4 minutes.',
        ts: 1,
        event: { kind: 'play', game: 'draw', durationMs: 240_000 },
      }}
    >
      Nothing yet
    </LastLine>,
  );
  expect(container.textContent).toContain('per 4 minuti');
});
