import { Platform } from 'react-native';

/** On an iPhone, a dialog or sheet can't open before the last one has closed, which takes this long. */
export const MODAL_CLOSING_MS = Platform.OS === 'ios' ? 600 : 0;
