import * as tls from 'node:tls';

/** Electron's own Node knows these; Node 20, on which tests run, does not. */
interface Certificates {
  getCACertificates(from: 'default' | 'system'): string[];
  setDefaultCACertificates(certificates: string[]): void;
}

/**
 * Lets `fetch` trust whom the system trusts, as the pages do: virus scanners and companies that look
 * into connections sign them with a certificate of their own.
 */
export function trustSystemCertificates(): void {
  const { getCACertificates, setDefaultCACertificates } = tls as unknown as Partial<Certificates>;
  if (!getCACertificates || !setDefaultCACertificates) return;
  setDefaultCACertificates([...getCACertificates('default'), ...getCACertificates('system')]);
}
