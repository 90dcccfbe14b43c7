// Pays and shows a heist or a Zuzud Oduvavur played with friends. The party takes the player back, not the lobby.

import { S, save } from '../../../base/save';
import type { HeistSummary } from '../../../game/meta/result-state';
import type { SantaResult } from '../needs';
import { closeResults } from '../results';
import { type AwardOptions, heistAward } from './event-awards';
import { releaseMusic } from './exit';
import { santaAward } from './santa';

export interface PartyPart extends Pick<AwardOptions, 'rematch' | 'chat'> {
  /** The one that the player fought with. */
  creature?: { uid?: string; sp: string };
}

export function partyHeistResult(summary: HeistSummary & PartyPart, done: () => void): void {
  heistAward(summary, partyOptions(summary, done))();
}

export function partySantaResult(result: SantaResult & PartyPart, done: () => void): void {
  santaAward(result, partyOptions(result, done))();
}

function partyOptions({ creature, rematch = null, chat = null }: PartyPart, done: () => void): AwardOptions {
  const fought =
    S.creatures.find(({ uid }) => uid === creature?.uid) ?? S.creatures.find(({ sp }) => sp === creature?.sp);
  function close(): void {
    closeResults();
    releaseMusic();
    save();
    done();
  }
  return { uid: fought?.uid, party: true, rematch, chat, close, again() {} };
}
