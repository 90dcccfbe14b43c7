// A real OpenID provider on this machine, with a sign-in form that takes any name.
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { exportJWK, generateKeyPair, type JWTPayload, SignJWT } from 'jose';
import Provider from 'oidc-provider';
import { SIGN_IN_RETURN } from '../../../src/game/wire/backend/protocol';
import type { Environment } from '../settings';

interface TestProvider {
  /** The settings that make it both Apple and Google. */
  environment: Environment;
  /** Registers the game, once its address is known. */
  admit(gameOrigin: string): void;
  /** A token as the provider would give it, but for `claims`. */
  sign(claims: JWTPayload): Promise<string>;
  close(): void;
}

const CLIENT_ID = 'morvalo-web';
const LIFE_SECONDS = 600;
/**
 * The form names no action, so it posts to the address it was shown at, which carries the
 * interaction. The empty icon keeps the browser from asking the provider for one.
 */
const FORM = `<!doctype html><link rel="icon" href="data:,"><form method="post">
  <input name="login"><button>Sign in</button><button name="refuse" value="1">Not now</button></form>`;

export async function startIdentityProvider(): Promise<TestProvider> {
  // The key must be extractable, as exportJWK reads its private half for the provider. `sign` uses
  // the same key, so its tokens pass against the provider's published keys.
  const { privateKey } = await generateKeyPair('RS256', { extractable: true });
  const key = { ...(await exportJWK(privateKey)), kid: 'only' };
  const server = createServer((request, response) => {
    // `provider` is looked up anew for each request, so `admit` takes effect without restarting
    // the server.
    if (request.url?.startsWith('/interaction/')) void signInForm(provider, request, response);
    else void provider.callback()(request, response);
  }).listen(0, '127.0.0.1');
  // Port 0 lets the system choose, so the issuer can be put together only once the server listens.
  await once(server, 'listening');
  const address = server.address();
  const issuer = `http://127.0.0.1:${typeof address === 'object' && address?.port}`;

  const providerFor = (gameOrigin: string) =>
    new Provider(issuer, {
      clients: [
        {
          client_id: CLIENT_ID,
          // Only an app may come back to plain http on this machine.
          application_type: 'native',
          token_endpoint_auth_method: 'none',
          grant_types: ['implicit'],
          response_types: ['id_token'],
          redirect_uris: [gameOrigin + SIGN_IN_RETURN.path],
        },
      ],
      jwks: { keys: [key] },
      cookies: { keys: ['only for this test'] },
      features: { devInteractions: { enabled: false } },
      // Any name is an account, and the name typed in becomes the token's `sub`.
      findAccount: (_, accountId) => ({ accountId, claims: () => ({ sub: accountId }) }),
      ttl: { Interaction: LIFE_SECONDS, Session: LIFE_SECONDS, Grant: LIFE_SECONDS, IdToken: LIFE_SECONDS },
    });
  // Answers until `admit` is called. The issuer and the key are the same for both, so tokens
  // signed before remain good after.
  let provider = providerFor('http://localhost');

  return {
    environment: {
      APPLE_ISSUER: issuer,
      APPLE_CLIENT_IDS: CLIENT_ID,
      GOOGLE_ISSUER: issuer,
      GOOGLE_CLIENT_IDS: CLIENT_ID,
    },
    admit(gameOrigin) {
      provider = providerFor(gameOrigin);
    },
    // `claims` come last and so replace the defaults: `{ exp: 0 }` gives a token that has long
    // expired, while one without `exp` lasts 600 seconds from now.
    sign: (claims) =>
      new SignJWT({ iss: issuer, aud: CLIENT_ID, exp: Date.now() / 1000 + LIFE_SECONDS, ...claims })
        .setProtectedHeader({ alg: 'RS256', kid: key.kid })
        .sign(privateKey),
    close() {
      // `close` only stops new connections. Those that a browser keeps open are ended by the next
      // call, or they would hold the server up.
      server.close();
      server.closeAllConnections();
    },
  };
}

async function signInForm(
  provider: Provider,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  if (request.method !== 'POST') return void response.setHeader('Content-Type', 'text/html').end(FORM);
  const form = new URLSearchParams(await text(request));
  // Asked first, because the form sends its `login` field whichever button is pressed.
  if (form.has('refuse')) return provider.interactionFinished(request, response, { error: 'access_denied' });
  const accountId = form.get('login') ?? '';
  // The grant records that this account lets the client have `openid`. It is saved before the
  // interaction ends, since the provider finds it again by its id.
  const grant = new provider.Grant({ accountId, clientId: CLIENT_ID });
  grant.addOIDCScope('openid');
  // Signing in and consenting are answered together, so one form is enough, and the browser is
  // sent back to the provider to finish.
  await provider.interactionFinished(request, response, {
    login: { accountId },
    consent: { grantId: await grant.save() },
  });
}
