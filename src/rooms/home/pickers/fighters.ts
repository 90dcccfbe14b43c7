// The sheet of the player's fighters.
import { type CreatureRecord, creatureByUid, displayName, leadCreature, S } from '../../../base/save';
import { creatureArtHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { openCreaturePicker, type PickerItem } from '../../../base/ui/overlays/creature-picker';
import { t } from '../../../game/core/texts';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { makeLead } from './lead';

/** Offers every creature, also those busy in the nursery or the sanctuary: the launch deals with them. */
export function openFighterPicker(): void {
  // toSorted makes a new array and leaves the order in the save alone. Powers of 120, 300 and 210
  // come out as 300, 210, 120, and equals keep their saved order.
  const strongestFirst = S.creatures.toSorted((one, other) => powerScore(other) - powerScore(one));
  openCreaturePicker({
    title: t('road.fighter.title'),
    subtitle: t('road.fighter.sub'),
    items: strongestFirst.map(pickerItem),
    onPick: pickFighter,
  });
}

function pickFighter({ key }: PickerItem): void {
  // The key is the uid set in pickerItem. The creature is looked up again at the pick, and if it
  // is gone nothing happens.
  const creature = creatureByUid(key);
  if (!creature) return;
  // Must come before render, so that the drawing already finds the new lead.
  makeLead(creature);
  render();
  toast(t('road.fighter.selected'));
}

function pickerItem(creature: CreatureRecord): PickerItem {
  const type = TYPES[speciesOf(creature).type];
  return {
    key: creature.uid,
    art: creatureArtHTML(creature, { alt: '' }),
    name: displayName(creature),
    typeName: type.name,
    typeColor: type.color,
    lvl: creature.lvl,
    prism: Boolean(creature.prism),
    selected: creature === leadCreature(),
  };
}
