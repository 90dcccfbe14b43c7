// A toast that names a stranger.
import { html } from '../../base/ui/html';
import { toast } from '../../base/ui/overlays';

const SHOWN_MS = 3500;

/** Nothing in the text becomes an icon. */
export function say(text: string): void {
  toast(html`${text}`, SHOWN_MS);
}
