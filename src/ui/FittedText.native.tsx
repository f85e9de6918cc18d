import { AppText, type AppTextProps } from './AppText';

export const FittedText = (text: AppTextProps) => <AppText {...text} numberOfLines={1} adjustsFontSizeToFit />;
