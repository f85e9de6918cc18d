import { AppHeader } from '#/ui/AppHeader';

interface ExamHeroProps {
  eyebrow: string;
  title: string;
  subtitle: string;
  onBack?: () => void;
}

export const ExamHero = (texts: ExamHeroProps) => (
  <AppHeader {...texts} artwork="blueprint" showBrand={!texts.onBack} />
);
