// The room's two bodies: what runs behind the lobby, and what opens at a tap.
import { onDemand } from '../../base/ui/on-demand';

export const service = onDemand('social', () => import('./service'));
export const sheets = onDemand('social.sheets', () => import('./sheets'));
