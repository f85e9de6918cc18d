import { config } from 'zod';

// `jitless`: otherwise zod generates code at run time, which phones can't run and our content security policy forbids.
config({ jitless: true });
