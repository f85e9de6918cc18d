import { Platform } from 'react-native';

/** In a browser a Pressable answers the space bar only as a button: hand this to one that is a radio, checkbox or switch. */
export const pressedBySpace = (press: () => void): object =>
  Platform.OS === 'web'
    ? {
        onKeyDown: (event: KeyboardEvent) => {
          if (event.key !== ' ') return;
          event.preventDefault();
          if (!event.repeat) press();
        },
      }
    : {};
