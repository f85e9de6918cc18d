const { withAppBuildGradle } = require('expo/config-plugins');

const key = `signingConfigs {
        if (project.hasProperty('QUILLORA_UPLOAD_STORE_FILE')) {
            upload {
                storeFile file(QUILLORA_UPLOAD_STORE_FILE)
                storePassword QUILLORA_UPLOAD_STORE_PASSWORD
                keyAlias QUILLORA_UPLOAD_KEY_ALIAS
                keyPassword QUILLORA_UPLOAD_KEY_PASSWORD
            }
        }
        debug {`;

/** Signs releases for Google Play with the key from the user's own `gradle.properties`, which is not in the project. */
module.exports = (config) =>
  withAppBuildGradle(config, (project) => {
    project.modResults.contents = project.modResults.contents
      .replace(/signingConfigs \{\s+debug \{/, key)
      .replace(
        /(release \{[^}]*signingConfig )signingConfigs\.debug/,
        "$1signingConfigs.findByName('upload') ?: signingConfigs.debug",
      );
    return project;
  });
