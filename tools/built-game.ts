// The built game on a free port, as the journeys and the benches need it.
import { buildIfStale } from '../server/build';
import { type RunningServer, serveGame } from '../server/serve';
import { BUILD_FOLDER } from './paths';

export async function serveBuiltGame(): Promise<RunningServer> {
  await buildIfStale();
  return serveGame({ folder: BUILD_FOLDER, port: 0 });
}
