import './begin'
import 'expo-router/entry'
// A browser fetches each screen's code when it is opened. What everybody sees first comes with the first file,
// instead of after three more questions to the server.
import './routes/_layout'
import './routes/(tabs)/_layout'
import './routes/(tabs)/index'
