/** Converts a file or picture to base64, for requests. */
export async function toBase64(bytes: Blob): Promise<string> {
  const reader = new FileReader();
  const read = new Promise((resolve, reject) => {
    reader.onload = resolve;
    reader.onerror = () => reject(reader.error);
  });
  reader.readAsDataURL(bytes);
  await read;
  const address = reader.result as string;
  return address.slice(address.indexOf(',') + 1);
}
