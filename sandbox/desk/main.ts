/*
 * Mounts the desk on `#desk`, loading the app's style tokens before the desk's own.
 */
import { createApp } from 'vue'
import '../../src/shell/styles/tokens.css'
import Desk from './Desk.vue'
import './desk.css'

createApp(Desk).mount('#desk')
