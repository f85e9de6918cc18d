jest.mock('#/platform/appStorage', () => require('#/platform/memoryStorage'));
