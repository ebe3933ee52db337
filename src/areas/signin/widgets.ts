export { default as LegalNotice } from './LegalNotice.vue'
