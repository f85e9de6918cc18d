import { View } from 'react-native';
import { colors } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { OnboardingIllustration } from '#/ui/artwork/OnboardingIllustration';
import { WelcomeIllustration } from '#/ui/artwork/WelcomeIllustration';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { Group } from './Group';

const icons = [
  'home',
  'practice',
  'exam',
  'progress',
  'profile',
  'flame',
  'bookmark',
  'arrow',
  'check',
  'close',
  'clock',
  'crown',
  'flag',
  'trash',
  'chevron',
  'search',
  'filter',
  'bell',
  'retry',
  'info',
  'sparkles',
  'lock',
  'calendar',
  'document',
  'more',
] as const;

export const Drawings = () => (
  <ScreenContainer contentStyle={{ gap: 16 }} accessibilityLabel="Dibujos">
    <WelcomeIllustration />
    <OnboardingIllustration step={0} />
    <OnboardingIllustration step={1} />
    <OnboardingIllustration step={2} />
    <View style={{ padding: 20 }}>
      <Group name="Icons">
        {icons.map((name) => (
          <View key={name} style={{ width: 92, alignItems: 'center' }}>
            <View style={{ flexDirection: 'row', gap: 6 }}>
              <AppIcon name={name} size={36} color={colors.text} />
              <AppIcon name={name} size={36} color={colors.primary} filled />
            </View>
            <AppText variant="micro">{name}</AppText>
          </View>
        ))}
      </Group>
    </View>
  </ScreenContainer>
);
