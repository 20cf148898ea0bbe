/**
 * Lets a page read what the program's own schemes serve. Chromium shows pictures at such addresses,
 * but reads them only over HTTP; so requests for reading go to a stand-in address.
 * It runs in the page, so it stands alone.
 */
export function openOwnSchemes(schemes: string[]): void {
  const own = new RegExp(`^(${schemes.join('|')})://([^/?#]*)`);
  const standIn = (url: string) => url.replace(own, 'http://$2.$1.localhost');
  const named = new RegExp(`^http://([^/?#]*)\\.(${schemes.join('|')})\\.localhost`);

  const { fetch, XMLHttpRequest, HTMLImageElement } = window;
  window.fetch = (input, init) => {
    if (!(input instanceof Request)) return fetch(standIn(String(input)), init);
    return fetch(own.test(input.url) ? new Request(standIn(input.url), input) : input, init);
  };

  const { open } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.open = function (method: string, url: string | URL, ...rest: unknown[]) {
    Reflect.apply(open, this, [method, standIn(String(url)), ...rest]);
  };

  const image = HTMLImageElement.prototype;
  const { setAttribute } = image;
  const src = Object.getOwnPropertyDescriptor(image, 'src') as Required<PropertyDescriptor>;
  Object.defineProperty(image, 'src', {
    ...src,
    get(this: HTMLImageElement) {
      return src.get.call(this).replace(named, '$2://$1');
    },
    set(this: HTMLImageElement, url: string) {
      src.set.call(this, this.crossOrigin === null ? url : standIn(String(url)));
    },
  });
  image.setAttribute = function (name, value) {
    if (name.toLowerCase() === 'src') this.src = value;
    else setAttribute.call(this, name, value);
  };
}
