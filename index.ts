// What decides about the first screen is read while the rest still loads.
import '#/core/settingsStore';
import '#/core/appFlowStore';
import { registerRootComponent } from 'expo';
import { App } from '#/app/App';
import { startupPerformance } from '#/core/startupPerformance';

startupPerformance.mark('nativeEntry');
registerRootComponent(App);
