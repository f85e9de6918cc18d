import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { Platform, StyleSheet, View } from 'react-native';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import { appLinkDomain, dataController, supportAddress } from '#/core/buildConfig';
import { telemetryService } from '#/core/telemetryService';
import type { LegalDocument, RootStackParamList } from '#/routes/routeParams';
import { spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';
import { DetailScreen } from '../DetailScreen';
import { OptionChip } from '../OptionChip';
import { closingNotes, legalTexts } from './legalTexts';

export function LegalScreen() {
  const { params } = useRoute<RouteProp<RootStackParamList, 'Legal'>>();
  const navigation = useNavigation();
  const chosen = params?.document ?? 'terms';
  const texts = legalTexts({
    hasAccounts: isFirebaseConfigured(),
    hasTelemetry: telemetryService.isConnected(),
    isIos: Platform.OS === 'ios',
    dataController,
    supportAddress,
    deletionAddress: `https://${appLinkDomain}/account/delete`,
  });
  const { title, intro, sections } = texts[chosen];
  return (
    <DetailScreen title={title}>
      <View role="tablist" aria-label="Documentos" style={styles.tabs}>
        {(Object.keys(texts) as LegalDocument[]).map((document) => (
          <OptionChip
            key={document}
            role="tab"
            label={texts[document].tab}
            selected={document === chosen}
            onPress={() => navigation.setParams({ document })}
          />
        ))}
      </View>
      <AppText variant="body" tone="secondary">
        {intro}
      </AppText>
      {sections.map(({ heading, paragraphs }) => (
        <AppCard key={heading} variant="outline" size="lg" style={styles.section}>
          <AppText variant="titleSm" role="heading" aria-level={2}>
            {heading}
          </AppText>
          {paragraphs.map((paragraph) => (
            <AppText key={paragraph} tone="secondary">
              {paragraph}
            </AppText>
          ))}
        </AppCard>
      ))}
      <AppText variant="micro" weight="500" tone="secondary">
        {closingNotes.join(' ')}
      </AppText>
    </DetailScreen>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  section: { gap: spacing.sm },
});
