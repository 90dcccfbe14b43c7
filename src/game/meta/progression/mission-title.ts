// Apart from the rules, so that counting missions does not load their texts.
import { tk } from '../../core/texts';

export function missionTitle(id: string): string {
  return tk(`missions.def.${id.replaceAll('_', '-')}`);
}
