// Everything that covers the screen: layers, their usual shapes, and the toast.
export * from './dialogs';
export * from './layers';
export * from './toast';
