// What a room needs to show its screens, to draw them again and to lead elsewhere.
export { render } from '../redraw';
export {
  coverMenus,
  currentView,
  followLink,
  go,
  menusAreShown,
  onCover,
  onNavigate,
  screenIsReady,
} from './navigate';
export { allNotices, hasView, plainLink } from './rooms';
export type { Notice, PlainView, Room, Screen, ViewName, Views, Visit } from './types';
