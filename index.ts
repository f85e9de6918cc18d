import { registerRootComponent } from 'expo';
import { App } from '#/app/App';
import { startupPerformance } from '#/core/startupPerformance';

startupPerformance.mark('nativeEntry');
registerRootComponent(App);
