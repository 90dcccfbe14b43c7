// What a host can do while waiting: pass the code on, and take another fighter.
import { platform } from '../../../../base/platform/native-bridge';
import { copyText, openShareSheet } from '../../../../base/platform/sharing';
import { buildDuelRoster } from '../../../../base/save/duel-roster';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { speciesArtHTML } from '../../../../base/ui/markup';
import type { Layer } from '../../../../base/ui/overlays';
import { openCreaturePicker } from '../../../../base/ui/overlays/creature-picker';
import { t } from '../../../../game/core/texts';
import { SPECIES, TYPES, typeColour } from '../../../../game/rules/creatures';
import { stageForm } from '../../../../game/rules/growth';
import type { OwnFighter } from '../../types';
import { toast } from '../../util';

export async function shareInvite(code: string): Promise<void> {
  // With a store address the link does not carry the code, so the text, which gets both, is what
  // brings it to the friend. On the web the link itself has it: the code ABCD gives /?join=ABCD.
  const url = platform.storeUrl || `${location.origin}/?join=${code}`;
  const text = t('invite.share.text', { code, url });
  // Each way is tried when the one before it did not work: the share sheet, then the clipboard,
  // then a text message that is already written.
  if (await openShareSheet({ text, url })) return;
  if (await copyText(text)) toast(t('invite.share.copied'));
  else location.href = `sms:&body=${encodeURIComponent(text)}`;
}

/** The best creature of each species, and the best prismatic one beside it. */
export function pickFighter(current: OwnFighter, onPick: (fighter: OwnFighter) => void): Layer {
  const { list, variants } = buildDuelRoster();
  // Each species has up to two entries, under keys such as "7|n" and "7|p" for species 7. They
  // stay side by side in the picker, and the filter drops those that the player does not have.
  const entries = list.flatMap((sp) => [variants[`${sp}|n`], variants[`${sp}|p`]]).filter(Boolean);
  const items = entries.map(({ uid, sp, lvl, stage, prism }) => ({
    key: uid,
    lvl,
    prism: prism === 1,
    selected: uid === current.uid,
    name: stageForm(SPECIES[sp], stage).name,
    art: speciesArtHTML(sp, artStageFor({ stage }), { alt: '' }),
    typeName: TYPES[SPECIES[sp].type].name,
    typeColor: typeColour(sp),
  }));
  return openCreaturePicker({
    items,
    onPick({ key }) {
      // The items hold what the picker shows and nothing more, so the full fighter is found again
      // by its uid. The copy leaves the roster entry unchanged when dispStage is added.
      const entry = entries.find(({ uid }) => uid === key);
      if (entry) onPick({ ...entry, dispStage: entry.stage });
    },
  });
}
