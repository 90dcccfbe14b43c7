// The lead creature in the hat it wears, as the winter season greets its player.
import { leadCreature, S } from '../../../base/save';
import type { Content } from '../../../base/ui/html';
import { creatureArtHTML } from '../../../base/ui/markup';
import { hatOf } from '../../../game/meta/seasons/cosmetics';
import { hats } from '../../../stage/creatures2d/hats';

export function leadWithHatHTML(): Content {
  const lead = leadCreature();
  if (!lead) return null;
  const hat = hatOf(S, lead);
  return hat ? hats.wearerHTML({ species: lead.sp, stage: lead.stage, hat }) : creatureArtHTML(lead);
}
