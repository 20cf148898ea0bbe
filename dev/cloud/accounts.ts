import { createHash, randomBytes, randomInt, randomUUID, scryptSync } from 'node:crypto';
import { type Context, Hono } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Session, State, User } from './state';

const SESSION_SECONDS = 3600;

/** A mail that the backend would have sent; its code and its link do the same. */
export interface Mail {
  to: string;
  type: 'signup' | 'recovery';
  code: string;
  link: string;
}

interface AuthBody {
  email?: string;
  password?: string;
  token?: string;
  type?: string;
  refresh_token?: string;
  auth_code?: string;
  code_verifier?: string;
  code_challenge?: string;
}

const hash = (password: string, salt = randomBytes(16).toString('hex')): string =>
  `${salt}:${scryptSync(password, salt, 32, { N: 1024 }).toString('hex')}`;

const isPassword = ({ password: stored }: User, given: string): boolean =>
  stored !== null && stored === hash(given, stored.split(':')[0]);

const base64url = (value: unknown): string =>
  Buffer.from(JSON.stringify(value)).toString('base64url');

function publicUser({ id, email, password, confirmedAt, createdAt }: User) {
  const provider = password === null ? 'google' : 'email';
  return {
    id,
    aud: 'authenticated',
    role: 'authenticated',
    email,
    email_confirmed_at: confirmedAt,
    created_at: createdAt,
    app_metadata: { provider, providers: [provider] },
    user_metadata: {},
    identities: [{ id, user_id: id, identity_id: id, provider, identity_data: { email } }],
  };
}

export class Accounts {
  readonly mails: Mail[] = [];
  /** One-time codes of links and of the Google page. */
  #grants = new Map<string, { userId: string; challenge: string | undefined }>();

  constructor(
    readonly state: State,
    readonly onMail: (mail: Mail) => void,
  ) {}

  /** A confirmed account, ready to sign in; without a password it is a Google account. */
  add(email: string, password: string | null, confirmed = true): User {
    const now = new Date().toISOString();
    const user: User = {
      id: randomUUID(),
      email: email.toLowerCase(),
      password: password === null ? null : hash(password),
      confirmedAt: confirmed ? now : null,
      createdAt: now,
    };
    this.state.users.push(user);
    return user;
  }

  find(email = ''): User | undefined {
    return this.state.users.find((user) => user.email === email.toLowerCase());
  }

  /** Removes the user with everything that is theirs. */
  remove(userId: string): void {
    const { state } = this;
    state.users = state.users.filter((user) => user.id !== userId);
    state.sessions = state.sessions.filter((session) => session.userId !== userId);
    for (const [name, rows] of Object.entries(state.tables))
      state.tables[name] = rows.filter(
        ({ owner, user_id }) => owner !== userId && user_id !== userId,
      );
    for (const name of Object.keys(state.files))
      if (name.split('/')[1] === userId) delete state.files[name];
  }

  openSession(user: User) {
    const expiresAt = Math.floor(Date.now() / 1000) + SESSION_SECONDS;
    const claims = { sub: user.id, email: user.email, role: 'authenticated', exp: expiresAt };
    // Shaped like a signed token; it is told by being in the list, so its signature is only random.
    const accessToken = `${base64url({ alg: 'HS256', typ: 'JWT' })}.${base64url(claims)}.${randomBytes(32).toString('base64url')}`;
    const refreshToken = randomBytes(12).toString('base64url');
    this.state.sessions.push({ userId: user.id, accessToken, refreshToken, expiresAt });
    return {
      access_token: accessToken,
      refresh_token: refreshToken,
      token_type: 'bearer',
      expires_in: SESSION_SECONDS,
      expires_at: expiresAt,
      user: publicUser(user),
    };
  }

  /** The live session whose token the request carries. */
  session(authorization = ''): Session | undefined {
    const token = authorization.replace(/^bearer /i, '');
    const session = this.state.sessions.find(({ accessToken }) => accessToken === token);
    return session && session.expiresAt * 1000 > Date.now() ? session : undefined;
  }

  user(authorization?: string): User | undefined {
    const session = this.session(authorization);
    return session && this.state.users.find(({ id }) => id === session.userId);
  }

  grant(user: User, challenge: string | undefined): string {
    const code = randomUUID();
    this.#grants.set(code, { userId: user.id, challenge });
    return code;
  }

  redeem(code = '', verifier = ''): User | undefined {
    const grant = this.#grants.get(code);
    this.#grants.delete(code);
    const proof = createHash('sha256').update(verifier).digest('base64url');
    if (!grant || grant.challenge !== proof) return undefined;
    return this.state.users.find(({ id }) => id === grant.userId);
  }

  mail(user: User, type: Mail['type'], redirectTo = '', challenge?: string): void {
    const code = String(randomInt(100_000, 1_000_000));
    const link = `${redirectTo}?code=${this.grant(user, challenge)}`;
    const mail: Mail = { to: user.email, type, code, link };
    this.mails.push(mail);
    this.onMail(mail);
  }

  /** Takes the code of the latest such mail, once. */
  takeCode(email = '', code = '', type = ''): User | undefined {
    const at = this.mails.findLastIndex((m) => m.to === email.toLowerCase() && m.type === type);
    if (this.mails[at]?.code !== code) return undefined;
    this.mails.splice(at, 1);
    return this.find(email);
  }
}

const refuse = (c: Context, status: ContentfulStatusCode, error_code: string, msg: string) =>
  c.json({ code: status, error_code, msg }, status);

export function authRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  const { state } = accounts;
  const confirm = (user: User) => {
    user.confirmedAt ??= new Date().toISOString();
    return accounts.openSession(user);
  };

  app.post('/token', async (c) => {
    const body = await c.req.json<AuthBody>();
    switch (c.req.query('grant_type')) {
      case 'password': {
        const user = accounts.find(body.email);
        if (!user || !isPassword(user, body.password ?? ''))
          return refuse(c, 400, 'invalid_credentials', 'Invalid login credentials');
        if (!user.confirmedAt) return refuse(c, 400, 'email_not_confirmed', 'Email not confirmed');
        return c.json(accounts.openSession(user));
      }
      case 'refresh_token': {
        const old = state.sessions.find((s) => s.refreshToken === body.refresh_token);
        const user = state.users.find(({ id }) => id === old?.userId);
        if (!old || !user)
          return refuse(
            c,
            400,
            'refresh_token_not_found',
            'Invalid Refresh Token: Refresh Token Not Found',
          );
        state.sessions.splice(state.sessions.indexOf(old), 1);
        return c.json(accounts.openSession(user));
      }
      default: {
        const user = accounts.redeem(body.auth_code, body.code_verifier);
        if (!user)
          return refuse(
            c,
            404,
            'flow_state_not_found',
            'invalid flow state, no valid flow state found',
          );
        return c.json(confirm(user));
      }
    }
  });

  app.post('/signup', async (c) => {
    const { email = '', password = '', code_challenge } = await c.req.json<AuthBody>();
    if (password.length < 8)
      return refuse(c, 422, 'weak_password', 'Password should be at least 8 characters.');
    const known = accounts.find(email);
    // An address that is taken looks like a new one, apart from its missing identities.
    if (known?.confirmedAt) return c.json({ ...publicUser(known), identities: [] });
    const user = known ?? accounts.add(email, password, false);
    accounts.mail(user, 'signup', c.req.query('redirect_to'), code_challenge);
    return c.json(publicUser(user));
  });

  app.post('/resend', async (c) => {
    const { email, code_challenge } = await c.req.json<AuthBody>();
    const user = accounts.find(email);
    if (user && !user.confirmedAt)
      accounts.mail(user, 'signup', c.req.query('redirect_to'), code_challenge);
    return c.json({});
  });

  app.post('/recover', async (c) => {
    const { email, code_challenge } = await c.req.json<AuthBody>();
    const user = accounts.find(email);
    if (user) accounts.mail(user, 'recovery', c.req.query('redirect_to'), code_challenge);
    return c.json({});
  });

  app.post('/verify', async (c) => {
    const { email, token, type } = await c.req.json<AuthBody>();
    const user = accounts.takeCode(email, token, type);
    if (!user) return refuse(c, 403, 'otp_expired', 'Token has expired or is invalid');
    return c.json(confirm(user));
  });

  // Stands for Google's own page: whoever opens it has agreed.
  app.get('/authorize', (c) => {
    const user = accounts.find('google@example.com') ?? accounts.add('google@example.com', null);
    const target = new URL(c.req.query('redirect_to') ?? '');
    target.searchParams.set('code', accounts.grant(user, c.req.query('code_challenge')));
    return c.redirect(target.href);
  });

  app.get('/user', (c) => {
    const user = accounts.user(c.req.header('authorization'));
    return user ? c.json(publicUser(user)) : refuse(c, 403, 'bad_jwt', 'invalid JWT');
  });

  app.put('/user', async (c) => {
    const user = accounts.user(c.req.header('authorization'));
    if (!user) return refuse(c, 403, 'bad_jwt', 'invalid JWT');
    const { password } = await c.req.json<AuthBody>();
    if (password) user.password = hash(password);
    return c.json(publicUser(user));
  });

  app.post('/logout', (c) => {
    const session = accounts.session(c.req.header('authorization'));
    if (!session) return refuse(c, 403, 'session_not_found', 'Session not found');
    const local = c.req.query('scope') === 'local';
    state.sessions = state.sessions.filter((other) =>
      local ? other !== session : other.userId !== session.userId,
    );
    return c.body(null, 204);
  });

  return app;
}
