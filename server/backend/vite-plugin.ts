// The backend beside Vite's development server.
import type { Plugin } from 'vite';
import { startBackend } from './index';
import { answerBackendRequest, mountBackend } from './mount';
import type { BackendSettings } from './settings';
import { DATABASE_FILE } from './store/open';

export function backendPlugin(settings: BackendSettings): Plugin {
  // Vite hands out whatever lies in the project, the data folder too.
  const deny = ['.env', '.env.*', '*.{crt,pem}', '**/.git/**', `**/${DATABASE_FILE}*`];
  return {
    name: 'backend',
    config: () => ({ server: { fs: { deny } } }),
    async configureServer({ httpServer, middlewares }) {
      // Awaited, so that the routes below exist before Vite finishes setting up its server.
      const backend = await startBackend(settings);
      // Added within the hook itself, this stands ahead of Vite's own middlewares. A falsy answer
      // hands the request on to them.
      middlewares.use((request, response, next) => answerBackendRequest(request, response) || next());
      // In middleware mode Vite has no `httpServer`, and nothing is mounted.
      httpServer?.once('listening', async () => {
        const unmount = await mountBackend(httpServer, backend);
        httpServer.once('close', () => {
          unmount();
          void backend.close();
        });
      });
    },
  };
}
