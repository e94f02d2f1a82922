/** Name of the country business this build is made for; written in by the build command. */
declare const BUILD_CONFIGURATION: import('#app/core/config/opco-configuration').ConfigurationName;
