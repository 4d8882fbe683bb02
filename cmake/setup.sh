# Sourced by run and test: installs what the build needs and this machine lacks, and notes what is being edited.

installed=$(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' | sed -n 's/^ii //p')
missing=$(grep -vxF "$installed" cmake/packages.txt || true)

if [ -n "$missing" ]; then
  as_root() { if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi; }
  echo "Installing" $missing
  as_root apt-get update -q
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends $missing
fi

edited=$(git ls-files -t --modified --others --exclude-standard '*.cpp' 2> /dev/null || true)
mkdir -p build
[ "$edited" = "$(cat build/edited.txt 2> /dev/null)" ] || echo "$edited" > build/edited.txt
