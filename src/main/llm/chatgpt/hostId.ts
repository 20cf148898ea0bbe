import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { paths } from '../../profile/paths';
import { record } from '../../storage/record';

const HOST_ID = /^urn:uuid:[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

const host = record(
  paths.chatgptHostIdPath,
  z.object({
    host_id: z.string().regex(HOST_ID).optional().catch(undefined),
    created_at: z.string().optional().catch(undefined),
  }),
);

/** Returns the id of this installation for the issuer. All profiles and accounts share it. */
export async function getChatgptHostId(): Promise<string> {
  const created = { host_id: `urn:uuid:${randomUUID()}`, created_at: new Date().toISOString() };
  const { host_id } = await host.change((stored) => (stored.host_id ? stored : created));
  return host_id ?? created.host_id;
}
