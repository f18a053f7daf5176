/** The phone finds the faces inside the app (see app.config.ts); a browser has to fetch them. */
export const loadFonts = async (): Promise<void> => {}
