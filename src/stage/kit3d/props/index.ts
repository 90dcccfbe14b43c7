// The prop generator. It is large and a match needs it only behind a switch, so match code loads it by `import()`.
export { type ProcPropRecord, propTriBudget } from './generator';
export { procProp, retainProcProp } from './prop-cache';
export { procPropMaterial } from './prop-material';
export { mapTheme, thicketTheme } from './themes';
