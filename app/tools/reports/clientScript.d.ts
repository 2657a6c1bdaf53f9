/** Its text: see `packAsText` in babel.config.js. */
declare module 'powerbi-client/dist/powerbi.min.js' {
  const text: string;
  export default text;
}
