// What the lobby asks of other rooms, beyond what the shell declares in `base/needs`.
import type { CreatureRecord, SaveRecord } from '../../../game/meta/save-record';

export interface TierCelebrationHost {
  S: SaveRecord;
  save(): void;
  canShow(): boolean;
  artHTML(sp: string, stage: number): string;
  label(creature: CreatureRecord): string;
  repaint(): void;
}

declare module '../../../game/core/registry' {
  interface Modules {
    tierFx: { whenHome(host: TierCelebrationHost): void };
    /** The egg row and the engagement cards. */
    paintLobbyExtras(): void;
    positionLobbyPasscard(): void;
  }
}
