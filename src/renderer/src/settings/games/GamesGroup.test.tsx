// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { GamesGroup } from './GamesGroup';

vi.mock('../../link/kez', () => import('../../link/testKez'));
vi.mock('./sections', () => ({
  GAME_SETTINGS_SECTIONS: [{ game: 'go', title: 'Go', Section: () => 'Size of the board' }],
}));

test('each game has a tab, and web search the last one', async () => {
  render(<GamesGroup />);
  const tabs = screen.getAllByRole('tab');
  expect(tabs.map((tab) => tab.textContent)).toEqual(['Go', 'Web search']);
  expect(screen.getByRole('region', { name: 'Games & search' }).textContent).toContain('Size of');
  fireEvent.click(screen.getByRole('tab', { name: 'Web search' }));
  await screen.findByText('Search provider');
  expect(screen.queryByText('Size of the board')).toBeNull();
});
