export { default as HomeTabs } from './home/HomeTabs.vue'
