// The golden matches as one script, to be played in a browser. Minified like the shipped game, which itself does
// not contain them. `golden.goldenLines()` then gives a line for each match.
import { build } from 'vite';
import { ROOT } from './paths';

export async function bundleGoldenMatches(): Promise<string> {
  const lib = { entry: 'src/game/sim/golden/fingerprint.ts', name: 'golden', formats: ['iife' as const] };
  const result = await build({
    root: ROOT,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    build: { lib, write: false },
  });
  const [bundle] = [result].flat();
  if (!('output' in bundle)) throw new Error('The build is watching in place of bundling.');
  return bundle.output[0].code;
}
