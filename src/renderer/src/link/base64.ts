/** The bytes of a file or a picture, as requests take them. */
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
