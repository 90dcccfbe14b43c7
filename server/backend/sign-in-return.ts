// The page on which a provider's pop-up ends. It hands the posted answer to the game's page and closes itself.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { esc } from '../../src/game/core/escape';
import { SIGN_IN_RETURN } from '../../src/game/wire/backend/protocol';
import { contentPolicy } from '../content-policy';

const LONGEST_FORM = 32_000;
/** More than any provider sends. Of thousands the parser makes much work. */
const MOST_FIELDS = 20;
const SCRIPT = `new BroadcastChannel('${SIGN_IN_RETURN.channel}').postMessage({ ...document.body.dataset }); close();`;
const POLICY = contentPolicy([SCRIPT])();

export async function answerSignInReturn(request: IncomingMessage, response: ServerResponse): Promise<void> {
  let posted = '';
  for await (const chunk of request) {
    posted += chunk;
    if (posted.length > LONGEST_FORM) throw new Error('The form is too long');
  }
  const form = new URLSearchParams(posted.split('&', MOST_FIELDS).join('&'));
  const data = Object.entries({ state: 'state', token: 'id_token', code: 'code', error: 'error' })
    .map(([name, field]) => ` data-${name}="${esc(form.get(field) ?? '')}"`)
    .join('');
  response
    .writeHead(200, {
      'Content-Type': 'text/html;charset=utf-8',
      'Cache-Control': 'no-store',
      'Content-Security-Policy': POLICY,
    })
    .end(`<!doctype html><title>Morvalo</title><body${data}><script>${SCRIPT}</script>`);
}
