export const spokenHint = (hint: string | undefined): object => ({ accessibilityHint: hint });
