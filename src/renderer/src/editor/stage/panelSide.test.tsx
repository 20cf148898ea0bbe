// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import { testKez } from '../../link/testKez';
import { openPanel, openRoom } from '../editorStore';
import { carryItem, dropItem, pressItem } from './carrying';
import { useStageStore } from './stageStore';
import { usePanelSide, useSettledPanelSide } from './usePanelSide';

// Vitest moves this call above the imports, so the editor store already gets the test link when it
// loads.
vi.mock('../../link/kez', () => import('../../link/testKez'));

test('the panels change sides if an item is put down behind them', async () => {
  const pack = { id: 'cozy', manifest: testManifest(), rev: 1, source: 'bundled' } as const;
  testKez({
    kezlinkPacks: async () => [pack],
    kezlinkRoomGet: async (characterId) => ({
      characterId,
      pack,
      saved: true,
      state: testState({ items: [{ id: 'plant', x: 900, y: 560 }, mug] }),
    }),
  });
  await openRoom('juk', () => {});
  vi.stubGlobal('innerWidth', 1000);
  const viewport = { scale: 1, left: 0, top: 0, width: 1000, height: 600 };
  // The store starts with a scale of 0, which would map each item to the same window position.
  useStageStore.setState({ viewport });
  const { result } = renderHook(() => {
    useSettledPanelSide();
    return usePanelSide();
  });
  act(() => openPanel('items'));
  const carryTo = (x: number) => {
    act(() => {
      pressItem(0);
      carryItem(x, 560);
    });
    // The drop needs its own `act`. The hook reacts to a change of the drag phase, so `lifted`
    // must be rendered before the drop clears it.
    act(() => void dropItem());
  };
  carryTo(100);
  expect(result.current).toBe('right');
  carryTo(950);
  // Panels on the right leave 0 to 590 free, so an item put down near 950 sends them back.
  expect(result.current).toBe('left');
});
