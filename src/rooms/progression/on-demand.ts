// The room's dialogs and shows. They come after the first screen, or at their first use.
import { onDemand } from '../../base/ui/on-demand';

export const shows = onDemand('progression', () => import('./shows'));
