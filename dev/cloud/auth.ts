import { type Context, Hono } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { type Accounts, hash, isPassword, publicUser } from './accounts';
import { choicePage } from './choicePage';
import type { User } from './state';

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

const refuse = (c: Context, status: ContentfulStatusCode, error_code: string, msg: string) =>
  c.json({ code: status, error_code, msg }, status);

function googlePage(url: string) {
  const choices = [
    ['Continue as google@example.com', 'google@example.com'],
    ['Continue as ana@example.com', 'ana@example.com'],
    ['Cancel', 'cancel'],
  ];
  return choicePage(
    'The local Google',
    'Sign in to Kez with Google',
    choices.map(([text = '', answer = '']) => [text, `${url}&answer=${answer}`]),
  );
}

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
        if (!user || !isPassword(user, body.password ?? '')) {
          return refuse(c, 400, 'invalid_credentials', 'Invalid login credentials');
        }
        if (!user.confirmedAt) return refuse(c, 400, 'email_not_confirmed', 'Email not confirmed');
        return c.json(accounts.openSession(user));
      }
      case 'refresh_token': {
        const { refresh_token: spentToken = '' } = body;
        const session = state.sessions.find((it) =>
          [it.refreshToken, it.spentToken].includes(spentToken),
        );
        const user = state.users.find(({ id }) => id === session?.userId);
        if (!session || !user) {
          return refuse(
            c,
            400,
            'refresh_token_not_found',
            'Invalid Refresh Token: Refresh Token Not Found',
          );
        }
        return c.json(accounts.openSession(user, { session, spentToken }));
      }
      default: {
        const user = accounts.redeem(body.auth_code, body.code_verifier);
        if (!user) {
          return refuse(
            c,
            404,
            'flow_state_not_found',
            'invalid flow state, no valid flow state found',
          );
        }
        return c.json(confirm(user));
      }
    }
  });

  app.post('/signup', async (c) => {
    const { email = '', password = '', code_challenge } = await c.req.json<AuthBody>();
    if (password.length < 8) {
      return refuse(c, 422, 'weak_password', 'Password should be at least 8 characters.');
    }
    const known = accounts.find(email);
    // Don't reveal that an address is taken: the answer differs only in its empty identities.
    if (known?.confirmedAt) return c.json({ ...publicUser(known), identities: [] });
    const user = known ?? accounts.add(email, password, false);
    accounts.mail(user, 'signup', c.req.query('redirect_to'), code_challenge);
    return c.json(publicUser(user));
  });

  app.post('/resend', async (c) => {
    const { email, code_challenge } = await c.req.json<AuthBody>();
    const user = accounts.find(email);
    if (user && !user.confirmedAt) {
      accounts.mail(user, 'signup', c.req.query('redirect_to'), code_challenge);
    }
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

  // A stand-in for Google's own page.
  app.get('/authorize', (c) => {
    const { answer, redirect_to = '', code_challenge } = c.req.query();
    if (!answer) return c.html(googlePage(c.req.url));
    const target = new URL(redirect_to);
    if (answer === 'cancel') {
      target.searchParams.set('error', 'access_denied');
    } else {
      const user = accounts.find(answer) ?? accounts.add(answer, null);
      target.searchParams.set('code', accounts.grant(user, code_challenge));
    }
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
    if (password && isPassword(user, password)) {
      const message = 'New password should be different from the old password.';
      return refuse(c, 422, 'same_password', message);
    }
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
