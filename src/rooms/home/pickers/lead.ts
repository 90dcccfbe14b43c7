// Choosing the creature that fights next.
import { MVHaptics } from '../../../base/platform/haptics';
import { type CreatureRecord, creatureByUid, creatureLabel, leadCreature, S, save } from '../../../base/save';
import { restartClass } from '../../../base/ui/dom-writes';
import { creatureArtHTML } from '../../../base/ui/markup';
import { go, render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { isLaidOut } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t, tn } from '../../../game/core/texts';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { openCreaturePicker, type PickerItem } from '../pieces/creature-picker';

const PULSE = { firstTryMs: 90, retryMs: 60, patienceMs: 3000, lengthMs: 1100 };
const SKIPPED_TOAST_DELAY_MS = 200;

/** When the lead was last chosen; 0 once its pulse has played. */
let leadSelectedAt = 0;

export function selectLeadFromProfile(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  if (MV.nurseryUIDs?.().has(uid)) {
    toast(t('nursery.toast.inNursery'));
    return;
  }
  if (MV.sanctuaryWorkerUids?.().has(uid) && MV.sancRecallWorker?.(uid)) toast(t('nursery.toast.recalled'));
  makeLead(creature);
  attempt('lead.haptic', MVHaptics.confirm);
  go('home');
}

/** Offers every creature, also those busy in the nursery or the sanctuary: the launch deals with them. */
export function openFighterPicker(): void {
  if (!S.creatures.length) {
    toast(t('road.fighter.none'));
    return;
  }
  const strongestFirst = S.creatures.toSorted((one, other) => powerScore(other) - powerScore(one));
  const items = strongestFirst.flatMap(
    (creature) => attempt('fighter.card', () => pickerItem(creature)) ?? [],
  );
  const skipped = S.creatures.length - items.length;
  if (skipped) setTimeout(() => toast(tn('road.fighter.skipped', skipped)), SKIPPED_TOAST_DELAY_MS);
  openCreaturePicker({
    title: t('road.fighter.title'),
    subtitle: t('road.fighter.sub'),
    items,
    onPick: pickFighter,
  });
}

/** Waits a little for the stage to appear. */
export function pulseHomeLead(): void {
  if (Date.now() - leadSelectedAt > PULSE.patienceMs) return;
  const ring = document.querySelector<HTMLElement>('#stageSlot #pickCircle');
  if (!ring || !isLaidOut(ring)) {
    setTimeout(pulseHomeLead, PULSE.retryMs);
    return;
  }
  leadSelectedAt = 0;
  restartClass(ring, 'is-selpulse');
  setTimeout(() => ring.classList.remove('is-selpulse'), PULSE.lengthMs);
}

function pickFighter(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  makeLead(creature);
  render();
  toast(t('road.fighter.selected'));
  attempt('fighter.lobby', () => MV.DuelApp?.setSelectedSp(creature.sp));
}

function makeLead(creature: CreatureRecord): void {
  S.selectedFighter = creature.uid;
  save();
  MV.sfx?.cry(creature.sp, 'select', { type: speciesOf(creature).type, stage: creature.stage });
  leadSelectedAt = Date.now();
  setTimeout(pulseHomeLead, PULSE.firstTryMs);
}

function pickerItem(creature: CreatureRecord): PickerItem {
  const type = TYPES[speciesOf(creature).type];
  return {
    key: creature.uid,
    artHTML: creatureArtHTML(creature),
    name: creatureLabel(creature),
    typeName: type.name,
    typeColor: type.color,
    lvl: creature.lvl,
    prism: Boolean(creature.prism),
    selected: creature === leadCreature(),
  };
}
