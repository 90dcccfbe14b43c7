export * from './boulderawk';
export * from './gravemoss';
export * from './irongrove';
export * from './mudgolem';
export * from './rootkin';
export * from './stonegolem';
