# Sourced by bin/start and bin/check: packages as locked, and the Node that came with them first in the path.
# An exported CDPATH could lead `cd` into another folder.
CDPATH='' cd "$(dirname "${BASH_SOURCE[0]}")/.."

# What is set for other programs must change nothing here. With CI the bundler overlooks edits, with another NODE_ENV the
# app is built for another purpose, with NODE_USE_ENV_PROXY Node asks a proxy for this machine's own pages, and forced
# colours keep scripts/check.ts from counting.
unset CI NODE_ENV BABEL_ENV NODE_USE_ENV_PROXY FORCE_COLOR
# Otherwise Expo asks its servers, and ends with an error where it can't write into the home folder.
export EXPO_OFFLINE=1
# Where the home folder can't be written, as in a container that runs as another user, npm finds no place for its cache.
[ -w ~ ] || export npm_config_cache="${npm_config_cache:-$PWD/.cache/npm}"

# Optional packages may be missing, but not a Node that understands TypeScript.
packages_are_current() {
  [ -f node_modules/.package-lock.json ] && PATH="$PWD/node_modules/.bin:$PATH" node -e '
    const [locked, installed] = process.argv.slice(1).map((file) => require(file).packages)
    process.exit(
      process.features.typescript && Object.entries(locked).every(([path, { version, optional, devOptional }]) =>
        !path || optional || devOptional || installed[path]?.version === version) ? 0 : 1)
  ' "$PWD/package-lock.json" "$PWD/node_modules/.package-lock.json"
}

if ! command -v npm > /dev/null; then
  echo 'Node is missing: install version 24 from https://nodejs.org, then run this again.' >&2
  exit 1
fi
if ! packages_are_current; then
  # For a Node before 20.19 or 22.12, which brought "require_module", npm leaves packages out. On Linux (x64) they bring
  # the Node that runs the app; elsewhere it is this one, and has to understand TypeScript.
  if ! node -e '
    var bringsNode = process.platform === "linux" && process.arch === "x64"
    process.exit(process.features[bringsNode ? "require_module" : "typescript"] ? 0 : 1)
  '; then
    echo "Node $(node --version) is too old: install version 24 from https://nodejs.org, then run this again." >&2
    exit 1
  fi
  echo 'Installing packages...'
  # All as options: the environment overrules .npmrc.
  npm ci --include=dev --include=optional --include=peer --no-legacy-peer-deps --no-strict-peer-deps \
    --no-engine-strict --no-progress --loglevel=error
fi

export PATH="$PWD/node_modules/.bin:$PATH"
# The packages' own Node may not have come, or not run on this system.
if ! node -e 'process.exit(process.features.typescript ? 0 : 1)'; then
  echo 'The Node that runs the app is missing: install version 24 from https://nodejs.org, then run this again.' >&2
  exit 1
fi
