const { copyFileSync, mkdirSync, readdirSync, rmSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidStyles, withDangerousMod } = require('expo/config-plugins');

const COLOR = '#021A46';
const launchScreen = `<layer-list xmlns:android="http://schemas.android.com/apk/res/android">
  <item><color android:color="${COLOR}"/></item>
  <item><bitmap android:gravity="center" android:src="@drawable/splashscreen_logo"/></item>
</layer-list>
`;
const parent = { name: 'Theme.App.SplashScreen', parent: 'AppTheme' };

/** What Android shows while the app starts, in place of the template's placeholder. */
module.exports = (config) => {
  const styled = withAndroidStyles(config, (given) => {
    for (const [name, value] of [
      ['android:windowBackground', '@drawable/launch_screen'],
      ['android:windowSplashScreenBackground', COLOR], // From Android 12 on, with the app's icon on it.
    ])
      given.modResults = AndroidConfig.Styles.assignStylesValue(given.modResults, { add: true, parent, name, value });
    return given;
  });
  return withDangerousMod(styled, [
    'android',
    (given) => {
      const { projectRoot, platformProjectRoot } = given.modRequest;
      const resources = join(platformProjectRoot, 'app/src/main/res');
      for (const folder of readdirSync(resources))
        rmSync(join(resources, folder, 'splashscreen_logo.png'), { force: true });
      copyFileSync(join(projectRoot, 'assets/launch.png'), join(resources, 'drawable-xxxhdpi/splashscreen_logo.png'));
      mkdirSync(join(resources, 'drawable'), { recursive: true });
      writeFileSync(join(resources, 'drawable/launch_screen.xml'), launchScreen);
      return given;
    },
  ]);
};
