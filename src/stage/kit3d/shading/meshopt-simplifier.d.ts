// three ships this module without its types.
declare module 'three/addons/libs/meshopt_simplifier.module.js' {
  export * from 'meshoptimizer/simplifier';
}
