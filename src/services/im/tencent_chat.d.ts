/** The package without groups, which comes without types. */
declare module '@tencentcloud/chat/index.es.js' {
  export { default } from '@tencentcloud/chat'
}
