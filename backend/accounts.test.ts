/*
 * Runs the account flows against started backends, through the client and, for mailed links and
 * forged tokens, through plain requests. Each of the two groups shares one backend: the first lets
 * a new address sign in at once, the second wants it confirmed. Accounts and mails carry over from
 * test to test, so tests use names of their own, and the newest mail is the one a test has just
 * caused. The order matters too: the refusals rely on the account 'first' from the first test.
 */
import { format } from 'node:util';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { signAccessToken } from './accessTokens';
import { PASSWORD, startTestBackend, type TestBackend } from './testBackend';

/**
 * Takes everything up to the next white space; the mail text ends with its link, so nothing else
 * sticks to it.
 */
const linkIn = (text: string) => /https?:\S+/.exec(text)![0];

/** Opens a mailed link and reads what the page would find behind the #. */
async function followLink(link: string) {
  // With the default setting fetch would follow the redirect, and the location header with the
  // session behind its # could not be read.
  const answer = await fetch(link, { redirect: 'manual' });
  const [address, fragment] = answer.headers.get('location')!.split('#');
  return { address, found: Object.fromEntries(new URLSearchParams(fragment)) };
}

describe('a local backend as it comes', () => {
  let backend: TestBackend;
  beforeAll(async () => {
    backend = await startTestBackend();
  }, 60_000);
  // When the start fails, backend is still undefined; the ?. keeps this hook from adding a second
  // error to the real one.
  afterAll(() => backend?.close());

  test('a new user works at once; only the first one administrates', async () => {
    const roles = async (name: string) => {
      const { client } = await backend.signUp(name);
      return (await client.from('user_roles').select('role')).data;
    };
    // signUp grants the role while auth.users holds exactly one row, the new one included, so no
    // other test may create an account in this backend before this one.
    expect(await roles('first')).toEqual([{ role: 'admin' }]);
    expect(await roles('second')).toEqual([]);
  });

  test('the name given at sign-up and later changes are part of the user', async () => {
    const client = backend.client();
    const email = 'named@example.org';
    const options = { data: { display_name: 'Ann' } };
    await client.auth.signUp({ email, password: PASSWORD, options });
    await client.auth.updateUser({ data: { display_name: 'Bea' } });
    const { data } = await client.auth.getUser();
    expect(data.user).toMatchObject({ email, user_metadata: { display_name: 'Bea' } });
    // A bcrypt hash made by the database starts with these characters; finding them would mean
    // that the stored password hash reaches the client.
    expect(JSON.stringify(data)).not.toContain('$2a$');
  });

  test('a failure of the database leaves no password in the log', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const email = 'unlucky@example.org';
    // No text of the database can hold a zero byte.
    await backend.client().auth.signUp({ email, password: `${PASSWORD}\0` });
    // format writes an entry as the console would, with the details of error objects, so a
    // password inside such an object would be found as well.
    const written = log.mock.calls.map((entry) => format(...entry)).join();
    // Restored before the expectations, since a failing one would leave console.error silent for
    // the tests that follow.
    log.mockRestore();
    // Proves that the failure was logged at all; without this the next expectation would also pass
    // on an empty log.
    expect(written).toContain('/auth/v1/signup');
    expect(written).not.toContain(PASSWORD);
  });

  test.each([
    [
      'a wrong password',
      (c) => c.signInWithPassword({ email: 'first@example.org', password: 'x' }),
      'invalid_credentials',
    ],
    [
      'an unknown address',
      (c) => c.signInWithPassword({ email: 'x@example.org', password: 'x' }),
      'invalid_credentials',
    ],
    [
      'a taken address',
      (c) => c.signUp({ email: 'FIRST@example.org', password: PASSWORD }),
      'user_already_exists',
    ],
    [
      'a password without a symbol',
      (c) => c.signUp({ email: 'y@example.org', password: 'Abcdefg1' }),
      'weak_password',
    ],
    ['no address', (c) => c.signUp({ email: 'nobody', password: PASSWORD }), 'validation_failed'],
    ['an invented refresh token', (c) => c.refreshSession({ refresh_token: 'x' }), 'refresh_token_not_found'],
  ] as [string, (auth: ReturnType<TestBackend['client']>['auth']) => Promise<{ error: unknown }>, string][])(
    'refuses %s',
    async (_name, send, code) => {
      expect((await send(backend.client().auth)).error).toMatchObject({ code });
    },
  );

  test('guessing passwords ends after ten attempts', async () => {
    const { client } = await backend.signUp('guessed');
    const guess = (password: string) =>
      client.auth.signInWithPassword({ email: 'guessed@example.org', password });
    // Ten wrong guesses fill the limit of this address. The eleventh attempt is refused before its
    // password is compared, so even the right one gets 429.
    for (let attempt = 0; attempt < 10; attempt += 1) await guess(`Wrong-${attempt}`);
    expect((await guess(PASSWORD)).error).toMatchObject({ status: 429, code: 'over_request_rate_limit' });
  });

  test('a refresh whose answer got lost can be repeated; a token from before ends the session', async () => {
    const { client } = await backend.signUp('refreshed');
    // Ages the stored refresh tokens by a minute, then refreshes on a new client. The result is
    // the new refresh token or, after a refusal, the error code, so one string tells both
    // outcomes.
    const refresh = async (refresh_token: string) => {
      // Later than two tabs would use the same token.
      await backend.database.exec(`update auth.refresh_tokens set updated_at = now() - interval '1 minute'`);
      const { data, error } = await backend.client().auth.refreshSession({ refresh_token });
      return data.session?.refresh_token ?? error?.code ?? '';
    };
    const first = (await client.auth.getSession()).data.session!.refresh_token;
    await refresh(first);
    // The repeated use of first stands for a client that never got its answer, and it succeeds.
    // Once second has been traded for third, first is refused and the session ends with it, which
    // is why third, though never used, is not found afterwards.
    const second = await refresh(first);
    const third = await refresh(second);
    expect(await refresh(first)).toBe('refresh_token_already_used');
    expect(await refresh(third)).toBe('refresh_token_not_found');
  });

  test('signing out ends the sessions of every device', async () => {
    const { client } = await backend.signUp('leaving');
    const elsewhere = backend.client();
    const { data } = await elsewhere.auth.signInWithPassword({
      email: 'leaving@example.org',
      password: PASSWORD,
    });
    // Called without a scope, the client asks for the global one, so the session on the other
    // device has to go as well.
    await client.auth.signOut();
    const { access_token, refresh_token } = data.session!;
    // This token has not run out; it is refused because userOf finds no row for its session.
    expect((await elsewhere.auth.getUser(access_token)).error).not.toBeNull();
    expect((await elsewhere.auth.refreshSession({ refresh_token })).error).toMatchObject({
      code: 'refresh_token_not_found',
    });
  });

  test('a forgotten password is replaced through the mailed link, once', async () => {
    await backend.signUp('forgetful');
    const client = backend.client();
    const redirectTo = 'http://localhost:5173/?from=mail';
    const ask = (email: string) => client.auth.resetPasswordForEmail(email, { redirectTo });
    // The list still holds mails of earlier tests, so the new ones are counted from here.
    const sent = backend.mails.length;
    // Both answers must be equal, or the page would tell which addresses have an account; the
    // difference shows in the sent mails alone.
    expect(await ask('unknown@example.org')).toEqual(await ask('forgetful@example.org'));
    expect(backend.mails.slice(sent).map(({ to }) => to)).toEqual(['forgetful@example.org']);

    const link = linkIn(backend.mails.at(-1)!.text);
    const { address, found } = await followLink(link);
    expect(address).toBe(redirectTo);
    expect(found).toMatchObject({ type: 'recovery', token_type: 'bearer' });
    // The link's tokens make an ordinary session, which may set a new password without knowing the
    // old one.
    await client.auth.setSession({ access_token: found.access_token!, refresh_token: found.refresh_token! });
    expect((await client.auth.updateUser({ password: 'Another-horse-8' })).error).toBeNull();
    const signIn = (password: string) =>
      client.auth.signInWithPassword({ email: 'forgetful@example.org', password });
    expect((await signIn(PASSWORD)).error).toMatchObject({ code: 'invalid_credentials' });
    expect((await signIn('Another-horse-8')).error).toBeNull();

    // verify deleted the token on the first visit, so the second finds none, although its hour has
    // not passed.
    expect((await followLink(link)).found).toMatchObject({ error_code: 'otp_expired' });
  });

  test('a mailed link leads to the application only, wherever it was asked to lead', async () => {
    await backend.signUp('lured');
    const client = backend.client();
    await client.auth.resetPasswordForEmail('lured@example.org', {
      redirectTo: 'https://elsewhere.example/',
    });
    // The foreign address was already part of the request for the mail. Writing it into the
    // finished link too covers the moment when the link is opened.
    const link = linkIn(backend.mails.at(-1)!.text).replace(
      /redirect_to=.*/,
      'redirect_to=https://elsewhere.example/',
    );
    expect((await followLink(link)).address).toBe(`${backend.url}/`);
  });

  test('an access token of another installation opens nothing', async () => {
    const { accessToken } = await backend.signUp('holder');
    const claims = JSON.parse(Buffer.from(accessToken.split('.')[1]!, 'base64url').toString());
    // The payload can be read without the secret. Signing the same claims, whose session still
    // exists, with another secret leaves the signature as the reason for both refusals.
    const forged = signAccessToken(claims, 'another secret');
    const headers = { apikey: backend.anonKey, Authorization: `Bearer ${forged}` };
    expect((await fetch(`${backend.url}/rest/v1/projects`, { headers })).status).toBe(401);
    expect((await fetch(`${backend.url}/auth/v1/user`, { headers })).status).toBe(401);
  });
});

describe('a backend that wants addresses confirmed', () => {
  let backend: TestBackend;
  beforeAll(async () => {
    backend = await startTestBackend({ confirmEmails: true });
  }, 60_000);
  afterAll(() => backend?.close());

  test('the mailed link opens the account', async () => {
    const client = backend.client();
    const account = { email: 'ann@example.org', password: PASSWORD };
    const { data, error } = await client.auth.signUp(account);
    // The account exists now, but without a session: its address has to be confirmed first.
    expect([error, data.session, data.user?.email]).toEqual([null, null, account.email]);
    expect((await client.auth.signInWithPassword(account)).error).toMatchObject({
      code: 'email_not_confirmed',
    });
    // Somebody else who signs up with the waiting address gets no way into the account.
    await backend.client().auth.signUp({ ...account, password: 'Somebody-else-7' });

    // The newest mail comes from the second sign-up, whose token replaced the first one. The
    // password is still that of the first sign-up, as the sign-in below proves.
    const { found } = await followLink(linkIn(backend.mails.at(-1)!.text));
    expect(found).toMatchObject({ type: 'signup' });
    expect((await client.auth.signInWithPassword(account)).error).toBeNull();

    // Signing up with an address that has an account looks like any other, and changes nothing.
    const again = await backend.client().auth.signUp({ ...account, password: 'Another-horse-8' });
    expect([again.error, again.data.session, again.data.user?.email]).toEqual([null, null, account.email]);
    expect((await client.auth.signInWithPassword(account)).error).toBeNull();
  });
});
