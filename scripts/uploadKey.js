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

/** Signs what goes to the store with the key that the user's own Gradle properties name: it lies outside the project. */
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
