// The vocabulary of the supers. Each primitive takes a context and options, draws one recognisable part, and keeps nothing.
export * from './clouds';
export * from './emblem';
export * from './fireball';
export * from './firefall';
export * from './icefall';
export * from './light';
export * from './solids';
export * from './strokes';
