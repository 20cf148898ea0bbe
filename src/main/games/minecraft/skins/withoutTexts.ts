/** The PNG chunks that may say where, when and by whom a picture was made. */
const TEXTS = ['eXIf', 'iTXt', 'tEXt', 'zTXt', 'tIME'];

/** Returns a PNG without these chunks. Needs no image library, and keeps every pixel. */
export function withoutTexts(png: Buffer): Buffer {
  const kept = [png.subarray(0, 8)];
  let type = '';
  for (let at = 8; type !== 'IEND' && at + 8 <= png.length; ) {
    const end = at + 12 + png.readUInt32BE(at);
    type = png.toString('latin1', at + 4, at + 8);
    if (!TEXTS.includes(type)) kept.push(png.subarray(at, end));
    at = end;
  }
  return Buffer.concat(kept);
}
