// How the menus answer: sound and haptics, counting numbers, flashes, loading overlays.
export { mvHaptic } from '../../platform/haptics';
export { mvCountUp, mvFlyReward } from './count-up';
export * from './feedback';
export { fitNickLabels, mvFitNicks } from './fit-labels';
export * from './flash';
export * from './motion';
export * from './transition';
