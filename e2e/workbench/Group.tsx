import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AppText } from '#/ui/AppText';

/** Variations of a component, in rows. */
export const Group = ({ name, children }: { name: string; children: ReactNode }) => (
  <View style={{ gap: 8 }}>
    <AppText variant="label" role="heading" aria-level={2}>
      {name}
    </AppText>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 10 }}>{children}</View>
  </View>
);
