// Apple and Google as OpenID providers: where their sign-in lies, and whether an identity token is truly theirs.
import { createRemoteJWKSet, errors, type JWTVerifyGetKey, jwtVerify } from 'jose';
import * as v from 'valibot';
import { report } from '../../../src/game/core/report';
import { BackendError, PROVIDERS, type Provider } from '../../../src/game/wire/backend/protocol';
import type { ProviderSettings } from '../settings';

interface Identity {
  subject: string;
  nonce: unknown;
}

export interface IdentityProviders {
  offered: Provider[];
  /** Without the address to come back to, which the page adds. */
  authorizationAddress(provider: Provider, nonce: string): Promise<string>;
  /** Checks signature, issuer, audience and expiry. The nonce is for the caller to compare. */
  verify(provider: Provider, idToken: string, now: number): Promise<Identity>;
}

interface Discovered {
  authorizationEndpoint: string;
  keys: JWTVerifyGetKey;
}

const ANSWER_WITHIN_MS = 5000;
const CLOCK_TOLERANCE_SECONDS = 30;
/** Apple gives an identity token only together with a code, and takes no scope unless name or mail are wanted. */
const ASKED: Record<Provider, Record<string, string>> = {
  apple: { response_type: 'code id_token' },
  google: { response_type: 'id_token', scope: 'openid' },
};
const webAddress = v.pipe(v.string(), v.regex(/^https?:\/\//));
const CONFIGURATION = v.object({ authorization_endpoint: webAddress, jwks_uri: webAddress });

export function identityProviders(settings: Record<Provider, ProviderSettings>): IdentityProviders {
  const offered = PROVIDERS.filter((provider) => settings[provider].clientIds.length);
  const known = new Map<Provider, Discovered>();

  async function discovered(provider: Provider): Promise<Discovered> {
    if (!offered.includes(provider)) throw new BackendError('unavailable', 'provider');
    const found = known.get(provider) ?? (await discover(settings[provider].issuer));
    known.set(provider, found);
    return found;
  }

  return {
    offered,
    async authorizationAddress(provider, nonce) {
      const address = new URL((await discovered(provider)).authorizationEndpoint);
      // The answer comes as a form, so that the token stands in no address.
      const asked = {
        ...ASKED[provider],
        response_mode: 'form_post',
        client_id: settings[provider].clientIds[0],
        nonce,
      };
      for (const [name, value] of Object.entries(asked)) address.searchParams.set(name, value);
      return address.href;
    },
    async verify(provider, idToken, now) {
      const { issuer, clientIds } = settings[provider];
      const { payload } = await jwtVerify(idToken, (await discovered(provider)).keys, {
        // Google writes its own name with and without the scheme.
        issuer: [issuer, issuer.replace('https://', '')],
        audience: clientIds,
        algorithms: ['RS256', 'ES256'],
        requiredClaims: ['sub', 'exp', 'nonce'],
        currentDate: new Date(now),
        clockTolerance: CLOCK_TOLERANCE_SECONDS,
      }).catch(refuseToken);
      return { subject: String(payload.sub), nonce: payload.nonce };
    },
  };
}

async function discover(issuer: string): Promise<Discovered> {
  const address = `${issuer.replace(/\/$/, '')}/.well-known/openid-configuration`;
  const response = await fetch(address, { signal: AbortSignal.timeout(ANSWER_WITHIN_MS) });
  const configuration = v.parse(CONFIGURATION, await response.json());
  return {
    authorizationEndpoint: configuration.authorization_endpoint,
    keys: createRemoteJWKSet(new URL(configuration.jwks_uri), { timeoutDuration: ANSWER_WITHIN_MS }),
  };
}

function refuseToken(error: unknown): never {
  const isTokensFault = error instanceof errors.JOSEError && !(error instanceof errors.JWKSTimeout);
  if (isTokensFault) throw new BackendError('invalid', 'identity token');
  report('backend.providerKeys', error);
  throw new BackendError('unavailable', 'provider');
}
