// The player's creatures as the screens ask for them: who leads and what they are called.
import { nicknameOf } from '../../game/meta/collection/names';
import { creatureOf, type Form, formName, leadOf, trophiesOf } from '../../game/meta/collection/roster';
import type { CreatureRecord } from '../../game/meta/save-record';
import { stageOf } from '../../game/rules/combat';
import { S } from './store';

/** The chosen fighter, else the strongest creature; the earliest wins a tie. */
export function leadCreature(): CreatureRecord | null {
  return leadOf(S);
}

export function creatureByUid(uid: unknown): CreatureRecord | undefined {
  return creatureOf(S, uid);
}

export function creatureTrophiesOf(uid: string): number {
  return trophiesOf(S, uid);
}

export function evolved(creature: Form): boolean {
  return stageOf(creature) > 0;
}

export function displayName(creature: Form): string {
  return formName(creature);
}

/** Empty unless the nickname says something that the form's name does not. */
export function creatureNick(creature: CreatureRecord): string {
  const nickname = nicknameOf(creature);
  return nickname.toLowerCase() === displayName(creature).toLowerCase() ? '' : nickname;
}
