// `npm run build`: builds the game whether or not anything changed.
import { buildGame } from '../server/build';

await buildGame();
