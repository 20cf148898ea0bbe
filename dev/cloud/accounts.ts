import { createHash, randomBytes, randomInt, randomUUID, scryptSync } from 'node:crypto';
import type { Session, State, User } from './state';

/** A mail that the backend would send. Its code and its link do the same. */
interface Mail {
  to: string;
  type: 'signup' | 'recovery' | 'chatgpt';
  code: string;
  link?: string;
}

export const hash = (password: string, salt = randomBytes(16).toString('hex')): string =>
  `${salt}:${scryptSync(password, salt, 32, { N: 1024 }).toString('hex')}`;

export const isPassword = ({ password: stored }: User, given: string): boolean =>
  stored !== null && stored === hash(given, stored.split(':')[0]);

const base64url = (value: unknown): string =>
  Buffer.from(JSON.stringify(value)).toString('base64url');

export function publicUser({ id, email, password, confirmedAt, createdAt }: User) {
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
  /** The lifetime of an access token, in seconds. */
  expiresIn = 3600;
  /** One-time codes of mailed links and of the Google page. */
  private grants = new Map<string, { userId: string; challenge: string | undefined }>();

  constructor(
    readonly state: State,
    readonly onMail: (mail: Mail) => void,
  ) {}

  /** Adds a confirmed account that can sign in. Without a password it is a Google account. */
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

  /** Removes the user and all their data. */
  remove(userId: string): void {
    const { state } = this;
    state.users = state.users.filter((user) => user.id !== userId);
    state.sessions = state.sessions.filter((session) => session.userId !== userId);
    const links = Object.entries(state.chatgptLinks).filter(([, holder]) => holder !== userId);
    state.chatgptLinks = Object.fromEntries(links);
    for (const [name, rows] of Object.entries(state.tables)) {
      state.tables[name] = rows.filter(
        ({ owner, user_id }) => owner !== userId && user_id !== userId,
      );
    }
    for (const name of Object.keys(state.files)) {
      if (name.split('/')[1] === userId) delete state.files[name];
    }
  }

  /**
   * `renewed` has the session that this one replaces, and the refresh token that the client sent.
   */
  openSession(user: User, renewed?: { session: Session; spentToken: string | undefined }) {
    const expiresAt = Math.floor(Date.now() / 1000) + this.expiresIn;
    const claims = { sub: user.id, email: user.email, role: 'authenticated', exp: expiresAt };
    // Looks like a signed token, but is valid because it is in the list. The signature is random.
    const accessToken = `${base64url({ alg: 'HS256', typ: 'JWT' })}.${base64url(claims)}.${randomBytes(32).toString('base64url')}`;
    const { session, spentToken } = renewed ?? {};
    // An older refresh token means that the last answer was lost, so send its token again.
    const isLate = session !== undefined && session.refreshToken !== spentToken;
    const refreshToken = isLate ? session.refreshToken : randomBytes(12).toString('base64url');
    const { sessions } = this.state;
    if (session) sessions.splice(sessions.indexOf(session), 1);
    sessions.push({ userId: user.id, accessToken, refreshToken, spentToken, expiresAt });
    return {
      access_token: accessToken,
      refresh_token: refreshToken,
      token_type: 'bearer',
      expires_in: this.expiresIn,
      expires_at: expiresAt,
      user: publicUser(user),
    };
  }

  /** Returns the valid session of the request's token. */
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
    this.grants.set(code, { userId: user.id, challenge });
    return code;
  }

  redeem(code = '', verifier = ''): User | undefined {
    const grant = this.grants.get(code);
    this.grants.delete(code);
    const proof = createHash('sha256').update(verifier).digest('base64url');
    if (!grant || grant.challenge !== proof) return undefined;
    return this.state.users.find(({ id }) => id === grant.userId);
  }

  /** Mails a code, and also a link if the request names an address to return to. */
  mail(user: User, type: Mail['type'], redirectTo?: string, challenge?: string): string {
    const code = String(randomInt(100_000, 1_000_000));
    const link = redirectTo && `${redirectTo}?code=${this.grant(user, challenge)}`;
    const mail: Mail = { to: user.email, type, code, link };
    this.mails.push(mail);
    this.onMail(mail);
    return code;
  }

  /** Redeems the code of the latest such mail, which works only once. */
  takeCode(email = '', code = '', type = ''): User | undefined {
    const at = this.mails.findLastIndex((m) => m.to === email.toLowerCase() && m.type === type);
    if (this.mails[at]?.code !== code) return undefined;
    this.mails.splice(at, 1);
    return this.find(email);
  }
}
