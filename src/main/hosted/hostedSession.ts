interface HostedSession {
  accessToken: string;
}

/** What the hosted services know the user by; null for somebody they don't know. */
export async function hostedSession(): Promise<HostedSession | null> {
  const accessToken = process.env.KEZ_ACCESS_TOKEN;
  return accessToken ? { accessToken } : null;
}
