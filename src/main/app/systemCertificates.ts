import * as tls from 'node:tls';

/** These functions exist in Electron's Node, but not in Node 20, which runs the tests. */
interface Certificates {
  getCACertificates(from: 'default' | 'system'): string[];
  setDefaultCACertificates(certificates: string[]): void;
}

/**
 * Makes `fetch` trust the system's certificates, as pages do. Virus scanners and companies that
 * inspect connections sign them with their own certificate.
 */
export function trustSystemCertificates(): void {
  const { getCACertificates, setDefaultCACertificates } = tls as unknown as Partial<Certificates>;
  if (!getCACertificates || !setDefaultCACertificates) return;
  setDefaultCACertificates([...getCACertificates('default'), ...getCACertificates('system')]);
}
