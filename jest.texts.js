// Screens find their texts as in the started app.
require('#/core/texts/i18n').initI18n()
