declare module 'signalsmith-stretch' {
  const Stretch: {
    // biome-ignore lint/suspicious/noExplicitAny: the package has no types, and its caller declares what it uses
    (context: BaseAudioContext, options?: AudioWorkletNodeOptions): Promise<any>;
    /** The worklet's file. The default is a URL that pages may not load. */
    moduleUrl: string;
  };
  export default Stretch;
}

declare module 'signalsmith-stretch?url' {
  const url: string;
  export default url;
}
