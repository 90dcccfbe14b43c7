// The frame around the screens. `render` redraws it; the lobby does so itself when it shows.
export * from './bottom-nav';
export * from './home-stage';
export * from './notices';
export { updateNetPill } from './offline';
export * from './top-bar';
