// The members of `MV.render3d` that serve the menus' viewers.
export { trimCreatures } from './creature-packs';
export { vrect, zoomOf } from './placement';
export { gate, stillsOk } from './viewer-gate';
export { viewers } from './viewer-registry';
export { GATE_VIEWER_MODES, viewerSrc } from './viewer-source';
