const { copyFileSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidStyles, withAppDelegate, withDangerousMod } = require('expo/config-plugins');

const COLOR = '#021A46';
const PICTURE = 'assets/launch.png';

/**
 * Replaces the template's launch screen, which phones show while the app starts. The background behind the app's views
 * gets the same colour, since phones show it while the app restarts.
 */
module.exports = (config) => withIPhoneBackground(withIPhoneScreen(withAndroidScreen(config)));

const layers = `<layer-list xmlns:android="http://schemas.android.com/apk/res/android">
  <item><color android:color="${COLOR}"/></item>
  <item><bitmap android:gravity="center" android:src="@drawable/splashscreen_logo"/></item>
</layer-list>
`;
const launch = { name: 'Theme.App.SplashScreen', parent: 'AppTheme' };
const background = AndroidConfig.Styles.getAppThemeGroup();

function withAndroidScreen(config) {
  const styled = withAndroidStyles(config, (given) => {
    for (const [parent, name, value] of [
      [background, 'android:windowBackground', COLOR],
      [launch, 'android:windowBackground', '@drawable/launch_screen'],
      [launch, 'android:windowSplashScreenBackground', COLOR], // Since Android 12, which adds the app's icon.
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
      copyFileSync(join(projectRoot, PICTURE), join(resources, 'drawable-xxxhdpi/splashscreen_logo.png'));
      mkdirSync(join(resources, 'drawable'), { recursive: true });
      writeFileSync(join(resources, 'drawable/launch_screen.xml'), layers);
      return given;
    },
  ]);
}

const [red, green, blue] = COLOR.match(/\w\w/g).map((part) => (Number.parseInt(part, 16) / 255).toFixed(4));
const storyboardColor = `<color key="backgroundColor" red="${red}" green="${green}" blue="${blue}" alpha="1" colorSpace="custom" customColorSpace="sRGB"/>`;

const withIPhoneScreen = (config) =>
  withDangerousMod(config, [
    'ios',
    (given) => {
      const { projectRoot, platformProjectRoot, projectName } = given.modRequest;
      const folder = join(platformProjectRoot, projectName);
      const storyboard = join(folder, 'SplashScreen.storyboard');
      writeFileSync(
        storyboard,
        readFileSync(storyboard, 'utf8').replace(/<color key="backgroundColor" [^>]*>/, storyboardColor),
      );
      // The storyboard shows a picture of this name, which the template lacks.
      const pictures = join(folder, 'Images.xcassets/SplashScreen.imageset');
      mkdirSync(pictures, { recursive: true });
      copyFileSync(join(projectRoot, PICTURE), join(pictures, 'launch.png'));
      const images = [{ idiom: 'universal', filename: 'launch.png', scale: '3x' }];
      writeFileSync(join(pictures, 'Contents.json'), JSON.stringify({ images, info: { version: 1, author: 'expo' } }));
      return given;
    },
  ]);

const DELEGATE = /(class ReactNativeDelegate: ExpoReactNativeFactoryDelegate \{\n)/;
const paint = `  override func customize(_ rootView: UIView) {
    super.customize(rootView)
    rootView.backgroundColor = UIColor(red: ${red}, green: ${green}, blue: ${blue}, alpha: 1)
  }

`;

const withIPhoneBackground = (config) =>
  withAppDelegate(config, (given) => {
    given.modResults.contents = given.modResults.contents.replace(DELEGATE, `$1${paint}`);
    return given;
  });
