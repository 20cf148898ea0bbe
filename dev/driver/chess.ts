import type { Page } from 'playwright-core';
import type { Program } from './program';

/** Makes a page draw its chess boards in 3D, as if this computer had a graphics card. */
export async function giveGraphicsCard(page: Page): Promise<void> {
  const give = () => {
    const { prototype } = WebGL2RenderingContext;
    const { getParameter } = prototype;
    const renderer = 0x9246;
    prototype.getParameter = function (name) {
      return name === renderer ? 'Graphics card' : getParameter.call(this, name);
    };
  };
  await page.addInitScript(give);
  await page.evaluate(give);
}

/** Opens a new game against Juk, in which she has greeted the user and plays white. */
export async function openChess({ page, cloud }: Pick<Program, 'page' | 'cloud'>) {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).press('Enter');
  const says = (line: string) => page.getByRole('feed').getByText(line);
  const board = page.getByRole('application', { name: 'Chess board' });
  const isDrawn = () => board.and(page.locator('[data-ready]')).locator('canvas, svg').waitFor();
  await press('Open Juk');
  await says('oh hi').waitFor();
  await press('Play together');
  await press('Chess');
  await page.getByRole('radio', { name: 'White' }).press('Space');
  async function launch(): Promise<void> {
    const profile = { elo: 1100, styleNote: 'Loves her knights.' };
    cloud.reply('', { tools: [{ name: 'set_chess_profile', input: profile }] });
    await press('Launch');
    await isDrawn();
    await page.getByText('Elo ~1100').waitFor();
  }
  return { press, says, board, isDrawn, launch };
}
