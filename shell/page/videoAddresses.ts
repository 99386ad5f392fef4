const SCHEME = /^zv-video:\/\//i;

/**
 * `zv-video://` addresses work wherever the page hands them to a media element or to `fetch`: both get the local
 * server's address, and a script that reads an element's address back finds the one it wrote.
 */
export function playVideoAddresses(videoBase: string, needsCors: boolean) {
  const toServer = (address: string) => address.replace(SCHEME, videoBase);
  const toWritten = (address: string) =>
    address.startsWith(videoBase) ? `zv-video://${address.slice(videoBase.length)}` : address;

  for (const prototype of [HTMLMediaElement.prototype, HTMLSourceElement.prototype]) {
    const { get, set } = Object.getOwnPropertyDescriptor(prototype, 'src')!;
    const { setAttribute, getAttribute } = Element.prototype;
    Object.defineProperty(prototype, 'src', {
      configurable: true,
      enumerable: true,
      get(this: Element) {
        return toWritten(get!.call(this));
      },
      set(this: Element, address: unknown) {
        if (needsCors && SCHEME.test(String(address))) setAttribute.call(this, 'crossorigin', 'anonymous');
        set!.call(this, toServer(String(address)));
      },
    });
    prototype.setAttribute = function (name, value) {
      if (name.toLowerCase() === 'src') this.src = String(value);
      else setAttribute.call(this, name, value);
    };
    prototype.getAttribute = function (name) {
      const value = getAttribute.call(this, name);
      return value && name.toLowerCase() === 'src' ? toWritten(value) : value;
    };
  }

  const current = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'currentSrc')!;
  Object.defineProperty(HTMLMediaElement.prototype, 'currentSrc', {
    ...current,
    get(this: HTMLMediaElement) {
      return toWritten(current.get!.call(this));
    },
  });

  const browserFetch = window.fetch;
  window.fetch = (input, init) => {
    const isWritten = !(input instanceof Request) && SCHEME.test(String(input));
    return browserFetch.call(window, isWritten ? toServer(String(input)) : input, init);
  };
}
