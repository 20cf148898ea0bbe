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

/** Names this installation to the issuer, for every profile and account. */
export async function getChatgptHostId(): Promise<string> {
  const made = { host_id: `urn:uuid:${randomUUID()}`, created_at: new Date().toISOString() };
  const { host_id } = await host.change((kept) => (kept.host_id ? kept : made));
  return host_id ?? made.host_id;
}
