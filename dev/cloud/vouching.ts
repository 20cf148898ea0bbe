import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import type { Accounts } from './accounts';
import type { OpenaiIssuer } from './openaiIssuer';
import type { User } from './state';

const TRIES = 5;

interface Ticket {
  subject: string;
  user: User;
  code: string;
  triesLeft: number;
}

interface Body {
  id_token: string;
  client_id: string;
  ticket: string;
  code: string;
}

/** Signs in users with a ChatGPT identity. The first time, they also need a mailed code. */
export function vouchingRoutes(accounts: Accounts, issuer: OpenaiIssuer): Hono {
  const app = new Hono();
  const nonces = new Set<string>();
  const tickets = new Map<string, Ticket>();
  const { state } = accounts;

  const identify = async ({ id_token, client_id }: Body) => {
    const claims = await issuer.verify(id_token, client_id).catch(() => undefined);
    return claims && nonces.delete(String(claims.nonce)) ? claims : undefined;
  };
  const session = (user: User, created: boolean) => ({
    status: 'session',
    session: accounts.openSession(user),
    created,
  });
  const refused = { error: 'chatgpt_token_invalid', reason: 'signature' };

  app.post('/nonce', (c) => {
    const nonce = randomUUID();
    nonces.add(nonce);
    return c.json({ nonce });
  });

  app.post('/session', async (c) => {
    const claims = await identify(await c.req.json());
    if (!claims) return c.json(refused, 401);
    if (!claims.email) return c.json({ error: 'chatgpt_no_email' }, 422);
    const { subject, email } = claims;
    const linked = state.users.find(({ id }) => id === state.chatgptLinks[subject]);
    if (linked) return c.json(session(linked, false));
    const user = accounts.find(email);
    if (!user) {
      const fresh = accounts.add(email, null);
      state.chatgptLinks[subject] = fresh.id;
      return c.json(session(fresh, true));
    }
    const id = randomUUID();
    tickets.set(id, { subject, user, code: accounts.mail(user, 'chatgpt'), triesLeft: TRIES });
    const email_hint = email.replace(/(?<=^.).*(?=@)/, '…');
    return c.json({ status: 'email_code', ticket: id, email_hint, reason: 'existing_account' });
  });

  app.post('/verify', async (c) => {
    const { ticket: id, code } = await c.req.json<Body>();
    const ticket = tickets.get(id);
    if (!ticket || ticket.triesLeft === 0) return c.json({ error: 'ticket_invalid' }, 401);
    ticket.triesLeft--;
    if (ticket.code !== code) return c.json({ error: 'invalid_code' }, 401);
    tickets.delete(id);
    state.chatgptLinks[ticket.subject] = ticket.user.id;
    return c.json(session(ticket.user, false));
  });

  app.post('/resend', async (c) => {
    const ticket = tickets.get((await c.req.json<Body>()).ticket);
    if (!ticket) return c.json({ error: 'ticket_invalid' }, 401);
    ticket.code = accounts.mail(ticket.user, 'chatgpt');
    return c.json({});
  });

  app.post('/link', async (c) => {
    const user = accounts.user(c.req.header('authorization'));
    if (!user) return c.json({ error: 'invalid_jwt' }, 401);
    const claims = await identify(await c.req.json());
    if (!claims) return c.json(refused, 401);
    const holder = state.chatgptLinks[claims.subject];
    if (holder && holder !== user.id) return c.json({ reason: 'linked_elsewhere' }, 409);
    state.chatgptLinks[claims.subject] = user.id;
    return c.json({ status: 'linked' });
  });

  app.post('/unlink', (c) => {
    const user = accounts.user(c.req.header('authorization'));
    if (!user) return c.json({ error: 'invalid_jwt' }, 401);
    const links = Object.entries(state.chatgptLinks);
    const others = links.filter(([, holder]) => holder !== user.id);
    state.chatgptLinks = Object.fromEntries(others);
    return c.json({ status: 'unlinked', removed: others.length < links.length });
  });

  return app;
}
