// The sheets and pages beside the lobby, and the lobby's rarer parts. Each is loaded at its first use.
import { render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { report } from '../../game/core/report';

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

export const hubs = onDemand('home.hubs', () => import('./hubs'));
export const openHub = hubs.offer((code) => code.openHub);
export const openBellPanel = hubs.offer((code) => code.openBellPanel);

export const openProfile = onDemand('home.profile', () => import('./profile')).offer(
  (page) => page.openProfile,
);

export const prizePictures = drawnLater('home.prizes', () => import('./rail/prize-pictures'));
export const featuredButtons = drawnLater('home.featured', () => import('./rail/featured'));
export const friendsStrip = drawnLater('home.strip', () => import('./lobby/friends-strip'));

/** For templates: undefined until the module is here, and then the page is drawn again. Keep its place free. */
function drawnLater<Module>(tag: string, fetchModule: () => Promise<Module>): () => Module | undefined {
  const code = onDemand(tag, fetchModule);
  let isAsked = false;
  return () => {
    if (!isAsked) code.load().then(render, (error) => report(tag, error));
    isAsked = true;
    return code.loaded;
  };
}
