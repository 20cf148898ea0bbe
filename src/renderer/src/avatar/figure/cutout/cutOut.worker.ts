import { cutOut } from './cutOut';
import type { Pixels } from './pixels';

// A large portrait would hold the page up for as long as a blink or two.

addEventListener('message', ({ data: picture }: MessageEvent<Pixels>) => {
  const method = cutOut(picture);
  postMessage({ method, picture }, { transfer: [picture.data.buffer] });
});
