// Everything that covers the screen: the modal host, dialogs, sheets, layers, reward dialogs and the toast.
export * from './dialogs';
export * from './focus';
export * from './host';
export * from './layers';
export * from './rewards';
export * from './toast';
