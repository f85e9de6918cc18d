import { writeFileSync } from 'node:fs';
import { firestoreRules } from './access.mjs';

writeFileSync(new URL('firestore.rules', import.meta.url), firestoreRules());
