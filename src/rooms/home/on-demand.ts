// The sheets and pages beside the lobby. Each is loaded at its first use.
import { onDemand } from '../../base/ui/on-demand';

export const openFighterPicker = onDemand('home.fighters', () => import('./pickers/fighters')).offer(
  (picker) => picker.openFighterPicker,
);

export const openMissingCreatures = onDemand('home.missing', () => import('./pickers/missing')).offer(
  (sheet) => sheet.openMissingCreatures,
);

export const openMutationEventIntro = onDemand('home.mutation', () => import('./mutation/intro')).offer(
  (page) => page.openMutationEventIntro,
);

export const openModePicker = onDemand('home.modes', () => import('./lobby/mode-picker')).offer(
  (picker) => picker.openModePicker,
);
