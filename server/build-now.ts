// `npm run build`: builds the game whether or not anything changed.
import { buildGame } from './build';

await buildGame();
