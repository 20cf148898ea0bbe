import { cutOut } from './cutOut';
import type { Pixels } from './pixels';

// In a worker, because a large portrait would block the page noticeably.

addEventListener('message', ({ data: picture }: MessageEvent<Pixels>) => {
  const method = cutOut(picture);
  postMessage({ method, picture }, { transfer: [picture.data.buffer] });
});
