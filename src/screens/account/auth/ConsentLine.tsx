import { useLinkProps } from '@react-navigation/native';
import type { LegalDocument } from '#/routes/routeParams';
import { AppText } from '#/ui/AppText';

export const ConsentLine = () => (
  <AppText variant="micro" weight="500" tone="secondary" align="center">
    Al continuar aceptas nuestros <LegalLink document="terms">Términos</LegalLink> y la{' '}
    <LegalLink document="privacy">Política de privacidad</LegalLink>.
  </AppText>
);

function LegalLink({ document, children }: { document: LegalDocument; children: string }) {
  const link = useLinkProps({ screen: 'Legal', params: { document } });
  return (
    <AppText {...link} variant="micro" tone="brand">
      {children}
    </AppText>
  );
}
