/**
 * Returns the proxy that the user's environment sets for an address, in the format of a PAC script.
 */
export function resolveProxy(url: string): string {
  const { protocol, hostname } = new URL(url);
  const read = (name: string) => process.env[name] ?? process.env[name.toUpperCase()] ?? '';
  const excepted = read('no_proxy')
    .split(',')
    .map((name) => name.trim().replace(/^\*?\./, ''));
  const isExcepted = excepted.some(
    (name) => name === '*' || (name && (hostname === name || hostname.endsWith(`.${name}`))),
  );
  const proxy = read(`${protocol.slice(0, -1)}_proxy`) || read('all_proxy');
  if (!proxy || isExcepted) return 'DIRECT';
  const { protocol: kind, host } = new URL(proxy.includes('://') ? proxy : `http://${proxy}`);
  const words: Record<string, string> = { 'https:': 'HTTPS', 'socks5:': 'SOCKS5' };
  return `${words[kind] ?? 'PROXY'} ${host}`;
}
