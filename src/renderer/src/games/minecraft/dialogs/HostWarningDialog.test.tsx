// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../../../link/testKez';
import HostWarningDialog from './HostWarningDialog';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

test('the warning about a Forge host can be closed while Kez still looks for installs', () => {
  testKez({ detectMcInstalls: () => new Promise(() => {}) });
  const leave = vi.fn();
  const host = {
    client: 'forge',
    kezSkinMod: false,
    otherModCount: null,
    forgeLaunchTarget: true,
    forgeModCount: null,
  } as const;
  render(<HostWarningDialog characterId="juk" warning="forge" host={host} onClose={leave} />);
  fireEvent.click(screen.getByRole('button', { name: 'Got it' }));
  expect(leave).toHaveBeenCalledOnce();
});
