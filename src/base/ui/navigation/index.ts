// What a screen needs to be shown, to draw itself again and to lead elsewhere.
export { bindScreen, r3dOff, updateScrollFade } from './bind-screen';
export { action, type CommandName, notifAsk } from './commands';
export { menusAreShown, showMenus, showOnlineFrame } from './lobby';
export { go, render, trnDeferTop } from './render';
export * from './skips';
export * from './state';
