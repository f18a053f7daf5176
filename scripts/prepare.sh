# Sourced by bin/start and bin/check: packages as locked, and the Node that came with them first in the path.
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages_are_current() {
  [ -f node_modules/.package-lock.json ] && node -e '
    const [locked, installed] = process.argv.slice(1).map((file) => require(file).packages)
    process.exit(
      Object.entries(locked).every(([path, { version, optional, devOptional }]) =>
        !path || optional || devOptional || installed[path]?.version === version) ? 0 : 1)
  ' "$PWD/package-lock.json" "$PWD/node_modules/.package-lock.json"
}

if ! command -v npm > /dev/null; then
  echo 'Node is missing: install version 24 from https://nodejs.org, then run this again.' >&2
  exit 1
fi
if ! packages_are_current; then
  echo 'Installing packages...'
  npm ci --no-progress --loglevel=error
fi

export PATH="$PWD/node_modules/.bin:$PATH"
if ! node -e 'process.exit(process.features.typescript ? 0 : 1)'; then
  echo "Node $(node --version) is too old: 22.18 or newer is needed." >&2
  exit 1
fi
