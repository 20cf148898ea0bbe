import { expect, test, vi } from 'vitest';
import { Captions } from './captions';
import { FloatingWindow } from './floatingWindow';

vi.mock('./floatingWindow');

test('captions follow a recording setting that changed before they opened', () => {
  const captions = new Captions({ enabled: true, x: 0, y: 0 }, true);
  captions.setInCaptures(false);
  captions.show({ enabled: true, onCall: true, participants: [], cameras: {}, captionsOn: true });
  expect(FloatingWindow).toHaveBeenCalledWith(expect.objectContaining({ inCaptures: false }));
});
