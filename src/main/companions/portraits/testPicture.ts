// biome-ignore lint/style/noRestrictedImports: only tests use this file
import type { Cloud } from '../../../../dev/cloud/server';

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==';

/** Makes the portrait service answer at once, with a picture of one pixel. */
export function scriptPicture(cloud: Cloud): void {
  const result = { images: [{ display_url: `${cloud.apiUrl}/picture.png` }] };
  const data = { task_id: '1', status: 'COMPLETED', result };
  cloud.answer({ code: 0, data }, { when: '/generate/portrait/create' });
  cloud.answer(new Response(Buffer.from(PIXEL, 'base64')), { when: '/picture.png' });
}
