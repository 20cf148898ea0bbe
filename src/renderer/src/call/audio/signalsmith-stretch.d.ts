declare module 'signalsmith-stretch' {
  const Stretch: {
    // biome-ignore lint/suspicious/noExplicitAny: the package has no types; its caller names what it uses.
    (context: BaseAudioContext, options?: AudioWorkletNodeOptions): Promise<any>;
    /** The file that the worklet loads; else it asks for an address that pages may not load from. */
    moduleUrl: string;
  };
  export default Stretch;
}

declare module 'signalsmith-stretch?url' {
  const url: string;
  export default url;
}
