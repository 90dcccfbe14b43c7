// The tokens by which servers know this device. Another server may answer at the game's address for a while, or the right
// one with an empty store. It gives the device a new account, and whichever server is back finds its own again.
//
// All are shown to whoever answers there. That gives nothing away: the storage belongs to the page's origin, and whoever
// serves that origin also serves the scripts that can read it. A phone shell knows one server only.
import { MOST_FORMER_TOKENS } from '../../../game/wire/backend/protocol';

export interface TokenStorage {
  /** The one in use first, then the former ones, the latest first. */
  read(): readonly string[];
  /** False when nothing could be stored. Then all are there that were there before. */
  write(tokens: readonly string[]): boolean;
}

export class Keyring {
  private shown: readonly string[] = [];
  /** Where nothing can be stored, the account lasts as long as the page. */
  private unstored: string | undefined;

  constructor(private readonly storage: TokenStorage) {}

  show(): readonly string[] {
    this.shown = this.all();
    return this.shown;
  }

  /** False when another page of this device has been given one meanwhile: both are to be the same trainer. */
  use(token: string): boolean {
    const [inUse] = this.storage.read();
    if (inUse && !this.shown.includes(inUse)) return false;
    const tokens = [token, ...this.all().filter((other) => other !== token)];
    // A server that forgets all at each start must push out neither what was there before it nor the latest.
    if (tokens.length > MOST_FORMER_TOKENS + 1) tokens.splice(MOST_FORMER_TOKENS / 2, 1);
    this.unstored = this.storage.write(tokens) ? undefined : token;
    return true;
  }

  /** Whoever signs out or deletes the account leaves nothing on the device that could bring it back. */
  forget(): void {
    this.unstored = undefined;
    this.storage.write([]);
  }

  private all(): readonly string[] {
    const stored = this.storage.read();
    return this.unstored ? [this.unstored, ...stored.filter((token) => token !== this.unstored)] : stored;
  }
}
