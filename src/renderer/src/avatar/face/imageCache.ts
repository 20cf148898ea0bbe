import type { FacepackSource } from './source';

const MAX_BYTES = 160 * 1024 * 1024;
const BYTES_PER_PIXEL = 4;
const sizeOf = ({ width, height }: ImageBitmap) => width * height * BYTES_PER_PIXEL;

/** The decoded pictures of a face pack. The last used one is at the end. */
export class FaceImageCache {
  private readonly images = new Map<string, ImageBitmap>();
  private readonly loading = new Map<string, Promise<void>>();
  private bytes = 0;
  private isDisposed = false;

  constructor(
    private readonly source: Pick<FacepackSource, 'file'>,
    private readonly maxBytes = MAX_BYTES,
  ) {}

  has(path: string): boolean {
    return this.images.has(path);
  }

  get(path: string): ImageBitmap | undefined {
    const image = this.images.get(path);
    if (image) {
      this.images.delete(path);
      this.images.set(path, image);
    }
    return image;
  }

  /** Settles when all pictures have loaded or failed. Failed ones are tried again next time. */
  async load(paths: readonly string[]): Promise<void> {
    await Promise.all(paths.map((path) => this.has(path) || this.loadOnce(path)));
  }

  private loadOnce(path: string): Promise<void> {
    const pending = this.loading.get(path);
    if (pending) return pending;
    const load = this.decode(path)
      .catch(() => {})
      .finally(() => this.loading.delete(path));
    this.loading.set(path, load);
    return load;
  }

  private async decode(path: string): Promise<void> {
    const file = await this.source.file(path);
    if (!file || this.isDisposed) return;
    const image = await createImageBitmap(file);
    if (this.isDisposed) return image.close();
    this.images.set(path, image);
    this.bytes += sizeOf(image);
  }

  /** Frees the least recently used pictures until the rest fits. Those in `keep` always stay. */
  trim(keep: ReadonlySet<string>): void {
    for (const [path, image] of this.images) {
      if (this.bytes <= this.maxBytes) return;
      if (keep.has(path)) continue;
      this.images.delete(path);
      this.bytes -= sizeOf(image);
      image.close();
    }
  }

  dispose(): void {
    this.isDisposed = true;
    for (const image of this.images.values()) image.close();
    this.images.clear();
    this.bytes = 0;
  }
}
