// The land that the creatures of an element come from.
import type { ElementId } from '../../../game/rules/creatures';
import { assetUrl } from '../../platform/assets';

export function habitatArt(type: ElementId): string {
  return assetUrl(`assets/ui/detail/habitat-${type}.webp`);
}
