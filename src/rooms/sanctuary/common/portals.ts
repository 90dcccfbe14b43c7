// Two facilities employ nobody: they are the doors to the nursery and the Prism Forge.
import { sfxPlay } from '../../../base/ui/feel';
import { go, type PlainView } from '../../../base/ui/navigation';

/** `from` is where the player comes back to. */
export function openPortal(type: string, from: PlainView): void {
  sfxPlay('ui_tap');
  go(type === 'nursery' ? 'nursery' : 'forge', { from });
}
