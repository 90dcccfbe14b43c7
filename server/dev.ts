// `npm run dev`: Vite with hot reload, and the backend with the settings and data of `npm start`.
import { messageOf } from '../src/game/core/report';
import { readBackendSettings, readSettingsFile } from './backend/settings';
import { backendPlugin } from './backend/vite-plugin';
import { ROOT } from './paths';
import { prepareProcess } from './process';

try {
  prepareProcess();
  readSettingsFile();
  const { HOST, PORT } = process.env;
  // Loaded only now, or an old Node would fail here before it was warned of.
  const { createServer } = await import('vite');
  const server = await createServer({
    root: ROOT,
    configLoader: 'native',
    plugins: [backendPlugin(readBackendSettings(process.env))],
    server: { host: HOST || undefined, port: PORT ? Number(PORT) : undefined },
  });
  await server.listen();
  server.printUrls();
} catch (error) {
  console.error(messageOf(error));
  process.exitCode = 1;
}
