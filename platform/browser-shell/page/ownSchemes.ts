/**
 * Lets a page read what the program's own schemes serve. Chromium shows pictures at such addresses,
 * but reads them only over HTTP; so requests for reading go to a stand-in address.
 * It runs in the page, so it stands alone.
 */
export function openOwnSchemes(schemes: string[]): void {
  const own = new RegExp(`^(${schemes.join('|')})://([^/?#]*)`);
  const standIn = (url: string) => url.replace(own, 'http://$2.$1.localhost');
  const named = new RegExp(`^http://([^/?#]*)\\.(${schemes.join('|')})\\.localhost`);

  const { fetch, XMLHttpRequest, HTMLImageElement, HTMLMediaElement } = window;
  window.fetch = (input, init) => {
    if (!(input instanceof Request)) return fetch(standIn(String(input)), init);
    return fetch(own.test(input.url) ? new Request(standIn(input.url), input) : input, init);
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
        // Players jump over HTTP alone.
        const isShown = this instanceof HTMLImageElement && this.crossOrigin === null;
        src.set.call(this, isShown ? url : standIn(String(url)));
      },
    });
    element.setAttribute = function (name, value) {
      if (name.toLowerCase() === 'src') this.src = value;
      else setAttribute.call(this, name, value);
    };
  }
}
