// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Figure } from './Figure';

const loading = vi.hoisted(() => new Map<string, () => void>());
const worn = vi.hoisted(() => ({ skin: '' }));

/** Like the library: it loads an address first, but shows a picture at once. */
vi.mock('skinview3d', () => ({
  IdleAnimation: class {
    update() {}
  },
  SkinViewer: class {
    controls = { addEventListener() {} };
    fxaaPass = {};
    render() {}
    dispose() {}
    async loadSkin(skin: string | { src: string }): Promise<void> {
      if (typeof skin === 'string') await new Picture(skin).decode();
      worn.skin = typeof skin === 'string' ? skin : skin.src;
    }
  },
}));

class Picture {
  constructor(public src = '') {}
  decode = () => new Promise<void>((resolve) => loading.set(this.src, resolve));
}
vi.stubGlobal('Image', Picture);

test('a skin that loads late doesn’t replace a newer one', async () => {
  const figure = (skin: string) => <Figure skin={skin} name="Mira" width={1} height={1} />;
  const { rerender } = render(figure('old.png'));
  await vi.waitFor(() => expect(loading.has('old.png')).toBe(true));
  rerender(figure('new.png'));
  for (const skin of ['new.png', 'old.png']) await act(async () => loading.get(skin)?.());
  expect(worn.skin).toBe('new.png');
});
