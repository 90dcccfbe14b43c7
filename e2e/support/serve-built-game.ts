// Runs once before all journeys: they play the same build that `npm start` serves.
import type { TestProject } from 'vitest/node';
import { serveBuiltGame } from '../../tools/built-game';
import { provideChromium } from '../../tools/chromium';

declare module 'vitest' {
  interface ProvidedContext {
    gameOrigin: string;
  }
}

export default async function setUp(project: TestProject): Promise<() => Promise<void>> {
  provideChromium();
  const server = await serveBuiltGame();
  project.provide('gameOrigin', server.origin);
  return server.close;
}
