import { config } from 'zod';

// Schemas would turn themselves into code. A phone can't run that, and a browser may be told not to.
config({ jitless: true });
