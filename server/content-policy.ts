// What a page may load and run: our own files, no eval, and of inline scripts only those that were built into it.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';

const INLINE_SCRIPT = /<script(?![^>]*\ssrc=)[^>]*>([\s\S]*?)<\/script>/gi;
const PLAIN_HOST = /^[a-z0-9.-]+(:\d+)?$/i;
const THIS_MACHINE = /^(localhost|127\.0\.0\.1)(:\d+)?$/;
const LOCAL_PACK_SERVERS = 'http://localhost:* http://127.0.0.1:*';

/** Gives the policy for the host name that a request used. */
export function contentPolicy(inlineScripts: readonly string[]): (host?: string) => string {
  const hashes = [...new Set(inlineScripts)].map(
    (script) => ` 'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  );
  const fixed = [
    "default-src 'self'",
    // The decoder of the models is WebAssembly.
    `script-src 'self' 'wasm-unsafe-eval'${hashes.join('')}`,
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob:",
    "media-src 'self' data: blob:",
    "font-src 'self' data:",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
    "frame-ancestors 'self'",
    // The pack server and the store's version look-up lie wherever the publisher put them.
    "connect-src 'self' data: blob: https:",
  ].join('; ');
  return (host = '') => {
    // Older Safaris do not count a page's own WebSocket as 'self'.
    const ownSocket = PLAIN_HOST.test(host) ? ` ws://${host} wss://${host}` : '';
    return fixed + ownSocket + (THIS_MACHINE.test(host) ? ` ${LOCAL_PACK_SERVERS}` : '');
  };
}

export function inlineScriptsOf(pagePath: string): string[] {
  return [...readFileSync(pagePath, 'utf8').matchAll(INLINE_SCRIPT)].map(([, script]) => script);
}
