export interface Schemes {
  own: string[];
  /** The schemes that pages may also read with scripts. */
  readable: string[];
}

/**
 * Lets pages read what the program's own schemes serve. Chromium shows pictures at such addresses,
 * but scripts can read only over HTTP. So their requests go to a stand-in address. Runs in the
 * page, so it can't use anything from outside.
 */
export function openOwnSchemes({ own, readable }: Schemes): void {
  const addressOf = (schemes: string[]) => new RegExp(`^(${schemes.join('|')})://([^/?#]*)`);
  const [shown, read] = [addressOf(own), addressOf(readable)];
  const standIn = (url: string, address = read) => url.replace(address, 'http://$2.$1.localhost');
  const named = new RegExp(`^http://([^/?#]*)\\.(${own.join('|')})\\.localhost`);

  const { fetch, XMLHttpRequest, HTMLImageElement, HTMLMediaElement } = window;
  window.fetch = (input, init) => {
    if (!(input instanceof Request)) return fetch(standIn(String(input)), init);
    return fetch(read.test(input.url) ? new Request(standIn(input.url), input) : input, init);
  };

  const { open } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.open = function (method: string, url: string | URL, ...rest: unknown[]) {
    Reflect.apply(open, this, [method, standIn(String(url)), ...rest]);
  };

  for (const element of [HTMLImageElement.prototype, HTMLMediaElement.prototype]) {
    const { setAttribute } = element;
    const src = Object.getOwnPropertyDescriptor(element, 'src') as Required<PropertyDescriptor>;
    Object.defineProperty(element, 'src', {
      ...src,
      get(this: typeof element) {
        return src.get.call(this).replace(named, '$2://$1');
      },
      set(this: typeof element, url: string) {
        const isShown = this instanceof HTMLImageElement && this.crossOrigin === null;
        // Players can seek only over HTTP.
        const address = this instanceof HTMLMediaElement ? shown : read;
        src.set.call(this, isShown ? url : standIn(String(url), address));
      },
    });
    element.setAttribute = function (name, value) {
      if (name.toLowerCase() === 'src') this.src = value;
      else setAttribute.call(this, name, value);
    };
  }
}
